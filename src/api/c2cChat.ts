import type { C2cOrder } from './c2cOrder'
import type { Id } from './common'
import type { GamerProStatus } from './gamerPro'

/** What every card of a C2C order in the chat carries. */
export interface C2cCardOrder {
  orderId: string
  /** The gamer ids of the buyer and the seller. */
  customerId: string
  qvpId: string
  skuId: string
  productImg: string
  productNameAndSkuName: string
  orderDt: string
}

/** The order has a new status. */
export interface C2cOrderCard extends C2cCardOrder {
  businessID: 'c2c_srv_order'
  title?: string
  /** Markup. */
  msg?: string
}

export interface C2cProofCard extends C2cCardOrder {
  businessID: 'c2c_upload_proof'
  qvpAvatar: string
  qvpNickName: string
  text: string
  /** Object keys joined by ",". */
  images: string
}

/** Asks the buyer for a review; the same message gets `star` once it is written. */
export interface C2cCommentCard extends C2cCardOrder {
  businessID: 'c2c_order_comment'
  star?: number
}

export type C2cOrderCardData = C2cOrderCard | C2cProofCard | C2cCommentCard

/** What a one-to-one chat shows around its messages. */
export interface ImSessionGamerInfo {
  myInfo: { isSignQvp: boolean }
  /** The partner; only a signed gamer has a status. */
  gamerInfo: { isSignQvp: boolean; status?: GamerProStatus; statusDesc?: string }
  /** The open orders between the two, whoever bought. */
  orders: C2cOrder[]
  gamerIdentity?: 'SIGN' | 'STAR'
  /** The partner is a customer-service agent. */
  accountType?: 'kfproxy_for_user'
  kfSessionId?: string
  kfInfo?: { kfAvatar: string; kfNickname: string; applauseRate: number }
}

export interface C2cChatApi {
  'GET /gamer/getImSessionGamerInfo': { input: { gamerId: Id }; reply: ImSessionGamerInfo }
}

declare module './contract' {
  interface Endpoints extends C2cChatApi {}
}
