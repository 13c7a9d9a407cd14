import type { Id, PageQuery } from './common'
import type { TipOff } from './stdsrvGroup'

// Standard-service orders: the platform sets the price and finds the gamer. Amounts are coins.

export type StdsrvOrderStatus =
  | 'MATCH'
  | 'WAIT_START'
  | 'SRVING'
  | 'WAIT_COMMENT'
  | 'FINISH'
  | 'CANCELING'
  | 'CANCEL'
  | 'REFUNDING'
  | 'REFUNDFAIL'
  | 'REFUND'

/** P2P is served by any free gamer, P2PS by its one gamer; KF starts with a talk to staff. */
export type StdsrvBizType = 'P2P' | 'P2PS' | 'KF'

export interface StdsrvOrderProof {
  qvpNickName: string
  proofText: string
  /** Joined by ",". */
  proofImgs: string
}

export interface StdsrvOrderQvp extends StdsrvOrderProof {
  qvpGamerId: string
  qvpAvatar: string
  qvpCode: string
  hasProof: boolean
}

export interface StdsrvOrderComment {
  star: number
  content: string
  /** Joined by ",". */
  imgs: string
}

/** An order in the lists and on the detail pages of both sides. */
export interface StdsrvOrder {
  orderId: string
  /** Only in the gamer's view. */
  orderAcceptId?: string
  bizType: StdsrvBizType
  status: StdsrvOrderStatus
  statusDesc: string
  statusTips: string
  /** `refundReason` and `refundCreateDt` say why and since when. */
  isInAbnormal: boolean
  /** The gamer who views it was taken off the order. */
  isDeleted: boolean

  productName: string
  productFaceImg: string
  unitPrice: number
  quantity: number
  totalPrice: number
  couponId?: string
  couponAmount: number
  payAmount: number
  /** These two only in the gamer's view. */
  serviceFee?: number
  qvpRevenue?: number

  /** The current gamer first. The four single fields are that gamer's. */
  qvpList: StdsrvOrderQvp[]
  qvpGamerId?: string
  qvpAvatar?: string
  qvpNickName?: string
  qvpCode?: string
  customezAvuzeId: string
  customerAvatar: string
  customerNickName: string
  customerCode: string
  imGroupId: string
  imGroupIsAvailable: boolean

  hasProof: boolean
  /** After the proof: the seconds until the order finishes by itself. */
  autoFinishSecond?: number
  hasComment: boolean
  comment?: StdsrvOrderComment
  canComment: boolean
  /** An after-sale appeal can be filed. */
  canApply: boolean
  createDt: string
  payDt: string
  finishDt?: string

  orderRefundId?: string
  refundStatus?: 'APPLY' | 'REFUND' | 'REJECT'
  refundStatusDesc?: string
  refundReason?: string
  refundRemark?: string
  refundAmount?: number
  refundCouponName?: string
  refundCreateDt?: string
  refundDt?: string
}

/** The order as it is read by the id of a refund. */
export type StdsrvOrderRefund = StdsrvOrder

/** Names the one order that a list reads again. */
export interface StdsrvOrderLeave {
  id: string
  type: 'ORDER' | 'ORDER_ACCEPT' | 'ORDER_REFUND'
}

export interface OneMoreOrderCheck {
  productId: string
  skuId: string
  bizType: StdsrvBizType
  /** The same gamer is free. */
  isOrderPlaceable: boolean
}

export interface StdsrvCreateOrderRequest {
  productId: Id
  skuId: Id
  couponId: Id | null
  remark: string
  /** The order that is bought again, or empty. */
  lastOrderId: string
  /** The consultation that becomes the order, or empty. */
  consultingId: string
}

export interface StdsrvCancelRequest extends TipOff {
  imGroupId: string
  reason?: string
  /** Where the customer cancelled: "DD_LIST_CANCEL". */
  scene: string
  /** Goes on past the warning "trigger.cancel_order_rule". */
  isContinueCancel?: boolean
}

export interface StdsrvProofUpload {
  imGroupId: string
  proofText: string
  proofImgList: string[]
}

export interface StdsrvCommentRequest extends StdsrvOrderComment {
  orderId: string
}

export interface StdsrvAppealRequest {
  imGroupId: string
  refundReason: string
  refundContent: string
  refundImgList: string[]
}

export interface StdsrvOrderQuery extends PageQuery {
  status?: StdsrvOrderStatus | null
  /** Part of the other side's nickname, the order's id or the product's name. */
  searchKey?: string
}

export interface StdsrvOrderApi {
  'POST /stdsrv/order/createOrderV3': { once: true; input: StdsrvCreateOrderRequest; reply: { imGroupId: string } }
  'GET /stdsrv/order/oneMoreOrderPreCheck/:orderId': { reply: OneMoreOrderCheck }

  'POST /stdsrv/order/pagedQueryOrders': { input: StdsrvOrderQuery; reply: StdsrvOrder[] }
  'POST /stdsrv/order/pagedQueryAcceptOrders': { input: StdsrvOrderQuery; reply: StdsrvOrder[] }
  'GET /stdsrv/order/getOrderListSingle': { input: StdsrvOrderLeave; reply: StdsrvOrder }
  'GET /stdsrv/order/myOrder/:orderId': { reply: StdsrvOrder }
  'GET /stdsrv/order/myOrderRefund/:orderRefundId': { reply: StdsrvOrderRefund }
  /** One of the ids may be empty. */
  'GET /stdsrv/order/myAcceptOrder': { input: { orderId: string; orderAcceptId: string }; reply: StdsrvOrder }
  /** The orders in progress, placed and accepted. */
  'GET /stdsrv/order/getMyOrderStatistics': { reply: { orderRedCount: number; orderAcceptRedCount: number } }

  'POST /stdsrv/order/uploadProof': { input: StdsrvProofUpload }
  'GET /stdsrv/order/queryAcceptOrderProof/:orderAcceptId': { reply: StdsrvOrderProof }
  'POST /stdsrv/order/commentOrder': { once: true; input: StdsrvCommentRequest }
  'GET /stdsrv/order/queryOrderComment/:orderId': { reply: StdsrvOrderComment[] }

  'GET /stdsrv/order/getCancelReasonList': { reply: string[] }
  /** Replies false when the cancellation waits for staff. */
  'POST /stdsrv/order/cancelOrder': { input: StdsrvCancelRequest; reply: boolean }
  'GET /stdsrv/order/getAppealReasonList': { reply: string[] }
  'GET /stdsrv/order/queryAppealInfo/:orderId': { reply: { appealSubmitSecond: number } }
  /** Replies with the `orderRefundId`. */
  'POST /stdsrv/order/refundAppeal': { input: StdsrvAppealRequest; reply: string }
}

declare module './contract' {
  interface Endpoints extends StdsrvOrderApi {}
}
