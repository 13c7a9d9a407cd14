/** An order notification, delivered through the chat's system conversation. */
export interface StdsrvSessionPush {
  businessID: string
  /** The chat group of the order. */
  imGroupId?: string
  logo?: string
  productImg?: string
  /** Added by the app: the picture's full address. */
  logoUrl?: string
  countDownSec?: number
  /** Time left to accept a new order. */
  confirmAcceptTimeoutSec?: number
  /** Time left to respond to a cancel request. */
  bizCountDownSec?: number
  desc?: string
  srvName?: string
  srvSummary?: string
  productNameAndSkuName?: string
  orderDt?: string
  orderId?: string
  gamerId?: string
  buttonText?: string
  buttonLink?: string
  groupDesc?: string
}

export interface UnreadNotifyPush {
  businessID: 'notify_unread_msgv2'
  myUnReadMsgNotify?: Record<string, number>
}
export interface LoginNotifyPush {
  businessID: 'loginNofity'
  token: string
  containerType: string
}

/** An announcement that crosses the screen: a big red packet in a post, or a rewarded question. */
export interface GlobalBarrageMessage {
  type: 'post' | 'question' | (string & {})
  userName: string
  userAvatar?: string
  clubName?: string
  clubAvatar?: string
  vcoin: number
  /** The page that a tap opens. */
  networkUrl?: string
}
export interface BarragePush extends GlobalBarrageMessage {
  businessID: 'global_barrage'
}
