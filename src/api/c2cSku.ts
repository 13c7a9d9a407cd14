import type { ProductEnsure } from './stdsrvProduct'

export interface PriceTag {
  discountType: 'none' | 'coupon' | 'first_order' | (string & {})
  /** "8.5折" on a first-order tag. */
  discountMeta: string
}

export interface C2cGame {
  gameId: string
  name: string
  logo: string
}

/** Prices are coins; the discount is the best one for the caller. */
export interface C2cSku extends PriceTag {
  skuId: string
  gameId: string
  productName: string
  name: string
  productIntro: string
  faceImg: string
  /** The unit: "局". */
  skuName: string
  price: number
  afterCouponPrice: number | null
}

export interface C2cGamerSkuList {
  recommends: C2cSku[]
  skus: C2cSku[]
  games: Pick<C2cGame, 'gameId' | 'name'>[]
}

export interface C2cSkuPreview extends ProductEnsure {
  srvImg: string
  purchaseNotice: string
  /** HTML. */
  questions: string
  recommendGamers: { gamerId: string; coverImg: string; nickName: string }[]
}

export interface C2cSkuApi {
  'GET /c2c/games': { reply: C2cGame[] }
  /** Empty lists for a gamer who sells nothing. */
  'GET /c2c/sku/gamerSkuList/:gamerId': { reply: C2cGamerSkuList }
  'GET /c2c/sku/:skuId/preview': { reply: C2cSkuPreview }
}

declare module './contract' {
  interface Endpoints extends C2cSkuApi {}
}
