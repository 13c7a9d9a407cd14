import type { Id, PageQuery } from './common'

/** Any price, or a range of coins. */
export type PriceBand = 'BXZ' | '0-20' | '21-50' | '51-100' | '100-S'
/** Overall, dearest first, cheapest first. */
export type ServiceSort = 'ZHPX' | 'GJPX' | 'DJPX'

/** Sent with the rows when the request has a `couponId`. */
export interface CouponScoped {
  couponDesc?: string
}

export interface SrvZone {
  zoneId: string
  zoneName: string
  gameId: string
  logoImg: string
}

/** Prices are coins. */
export interface StdsrvSku {
  skuId: string
  name: string
  price: number
  /** Only shown; `price` is charged. */
  memberPrice?: number
  remark?: string
}

/** A standard service as a list shows it. */
export interface StdsrvProductItem {
  productId: string
  name: string
  faceImg: string
  summary: string
  tagList: string[]
  onlineStatus: 'ON' | 'OFF'
  minPrice: number
  minPriceSkuName: string
  memberPrice?: number
  hasCoupon: boolean
  afterCouponPrice: number | null
}

export interface StdsrvProduct extends StdsrvProductItem {
  /** The seller, where the product has only one. */
  nickName?: string
  intro: string
  /** Comma-separated picture paths. */
  carouselImgs: string
  /** Comma-separated picture paths. */
  srvImg: string
  skuList: StdsrvSku[]
}

export interface ProductEnsure {
  ensureContent: string
  ensureImg: string
}

export interface StdsrvProductQuery extends PageQuery {
  zoneId?: Id
  gameId?: Id
  searchKey?: string | null
  price?: PriceBand
  sort?: ServiceSort
  orderBy?: 'price' | ''
  orderType?: 'ASC' | 'DESC' | ''
}

export interface StdsrvProductApi {
  'POST /stdsrv/srvZone/getSrvZones': { input: { isRecommend?: null; gameId?: Id | null }; reply: SrvZone[] }
  'POST /stdsrv/product/pagedQuerySrvProduct': { input: StdsrvProductQuery; reply: StdsrvProductItem[] }
  'POST /stdsrv/product/pagedQuerySrvProductByCouponId': {
    input: StdsrvProductQuery & { couponId: Id; sex?: ''; priceStr?: ''; keyword?: '' }
    reply: StdsrvProductItem[]
    extra: CouponScoped
  }
  /** Refuses with "data_not_found" once the product is taken down. */
  'GET /stdsrv/product/getSrvProductInfo/:productId': { reply: StdsrvProduct }
  'GET /stdsrv/product/getProductEnsure': { reply: ProductEnsure }
}

declare module './contract' {
  interface Endpoints extends StdsrvProductApi {}
}
