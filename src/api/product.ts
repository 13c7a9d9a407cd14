import type { PageQuery } from './common'

/** A row of the shop's lists. */
export interface ShopProduct {
  productId: string
  name: string
  summary?: string
  faceImg: string
  /** In yuan. */
  price?: number | string
}

/** A game item that a product contains. */
export interface ProductProp {
  img: string
  name: string
  propsNum: number | string
}

/** How many of a product an account may buy. */
export interface BuyLimit {
  /** "NONE", "ONCE" (for each order), "MONTH" or "WEEK"; any other value counts all that the account ever bought. */
  buyLimitStrategy?: string
  buyLimitNum?: number | null
  /** What is left for this account. */
  availableBuyNum?: number
}

/** Something to choose, such as a colour, and its values in display order. */
export interface ShopSpecProp {
  name: string
  value: string[]
}

export interface ShopSku {
  skuId: string
  /** "颜色:黑色;尺码:L". Empty where there is nothing to choose. */
  spec?: string
  isDefault?: boolean
  skuImg: string
  price: number | string
  /** Before the discount. */
  oriPrice?: number | string | null
  stocks: number
}

export interface ShopProductDetail extends ShopProduct, BuyLimit {
  /** "MV": goods of the member programme, for linked accounts only. */
  channel?: string
  /** Before the discount. */
  oriPrice?: number | string | null
  sliderImgList?: string[]
  ensureList?: { name: string; description: string }[]
  /** The JSON text of a `ShopSpecProp[]`; empty where there is nothing to choose. */
  specJson?: string
  skuList?: ShopSku[]
  productProps?: ProductProp[]
  /** HTML. */
  content?: string
  minBuyQuantity?: number | null
}

export type OrderBy = 'recommend' | 'new' | 'soldNum' | 'priceDesc' | 'priceAsc'

export interface ProductPageQuery extends PageQuery {
  gameId: string
  /** Defaults to the recommended order. */
  orderBy?: OrderBy
  /** Empty for all products. */
  categoryId?: string
}

export interface ProductApi {
  'POST /product/pageQueryProduct': { input: ProductPageQuery; reply: ShopProduct[] }
  'GET /product/listQueryGameRecommendProduct/:gameId': { reply: ShopProduct[] }
  'GET /product/detail/:productId': { reply: ShopProductDetail }
  'GET /product/listQueryRecommendProductRand5/:productId': { reply: ShopProduct[] }
}

declare module './contract' {
  interface Endpoints extends ProductApi {}
}
