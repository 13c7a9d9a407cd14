import type { PriceTag } from './c2cSku'
import type { Id, PageQuery } from './common'
import type { CouponScoped, PriceBand, ServiceSort } from './stdsrvProduct'

/** INSERVICE still takes C2C orders; EXCLUSIVE is busy with a standard order. */
export type GamerProStatus = 'ONLINE' | 'INSERVICE' | 'EXCLUSIVE' | 'OFFLINE'

interface GamerProSummary {
  gamerId: string
  nickName: string
  sex: 'M' | 'F' | ''
  city: string
  coverImg: string
  voiceFile: string
  /** Seconds. */
  voiceDuration: number
  status: GamerProStatus
  /** 0 without reviews. */
  score: number
  repeatCustomerCount: number
}

export interface GamerProListItem extends GamerProSummary, PriceTag {
  statusDesc: string
  /** The lowest price in coins, after the discount that the tag names. */
  price: number
  /** Follows the price: "币/局". */
  skuType: string
  isCoupon: boolean
}

/** A standard-service SKU that a gamer PRO serves. */
export interface GamerProSku {
  skuId: string
  productId: string
  gameId: string
  productName: string
  skuName: string
  faceImg: string
  price: number
  afterCouponPrice: number | null
  isUseCoupon: boolean
  couponId?: string
}

export interface GamerProInfo extends GamerProSummary {
  avatar: string
  signTitle: string
  isMyself: boolean
  isFollow: boolean
  fansCount: number
  intro: string
  gamerTags: string[]
  skillImgs: string[]
  backgroundImgs?: string[]
  /** C2C reviews only. */
  qvpCommentCount: number
  skus: GamerProSku[]
}

export interface GamerProQuery extends PageQuery {
  couponId?: Id
  /** Part of a nickname, or a whole UID. */
  keyword?: string
  gameId?: Id
  sex?: 'M' | 'F' | ''
  city?: string
  /** Newcomers only. */
  isRecommend?: boolean
  sort?: ServiceSort
  price?: PriceBand
  zoneId?: ''
  priceStr?: ''
  /** From the reply to page 1. */
  requestTicks?: unknown
}

export interface C2cOrderBroadcast {
  customerAvatar: string
  customerNickName: string
  qvpNickName: string
}

export interface GamerProApi {
  'POST /stzAvuze/list': { input: GamerProQuery; reply: GamerProListItem[]; extra: CouponScoped }
  'GET /stzAvuze/:gamerId/info': { reply: GamerProInfo }
  'GET /stzAvuze/getC2CSrvOrderBroadcast': { reply: C2cOrderBroadcast[] }
  /** Reminds the gamer PRO to come online. */
  'POST /stzAvuze/invite/:gamerId': { reply: void }
}

declare module './contract' {
  interface Endpoints extends GamerProApi {}
}
