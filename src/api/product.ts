import type { PageQuery } from './common'

/** A row of the shop's lists. */
export interface ShopProduct {
  productId: string
  name: string
  faceImg: string
  /** In yuan. */
  price?: number | string
}

export interface ProductApi {
  'POST /product/pageQueryProduct': { input: PageQuery & { gameId: string }; reply: ShopProduct[] }
  'GET /product/listQueryGameRecommendProduct/:gameId': { reply: ShopProduct[] }
}

declare module './contract' {
  interface Endpoints extends ProductApi {}
}
