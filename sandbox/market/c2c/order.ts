import type { C2cRefundScene } from '../../../src/api/c2cOrder'
import type { Discount } from '../catalogue/discounts'
import type { Hold } from '../ledger'
import type { Stateful } from '../lifeCycle'
import type { Cents } from '../money'
import type { Refund } from '../refunds.area'

/** The status, with REFUND_APPLY split by the stage of the refund. */
export const stateNames = {
  MATCH: '待接单',
  SERVICE: '进行中',
  COMPLETE: '待确认',
  FINISH: '已完成',
  CANCEL: '已取消',
  REFUND: '已退款',
  PENDING_REFUND: '退款中',
  REJECT_REFUND: '退款被拒',
  APPEAL: '申诉中',
}
export type State = keyof typeof stateNames
export type Side = 'buyer' | 'seller'

/** What a side says with a call. `images` are object keys joined by ",". */
export interface Statement {
  reason: string
  text: string
  images: string
}
export type Proof = Omit<Statement, 'reason'>
type Dated<Fields> = Fields & { at: number }

export interface Order extends Stateful {
  orderId: string
  state: State
  createdAt: number
  buyerId: string
  sellerId: string

  /** Names and amounts are those of the moment of buying. */
  skuId: string
  productName: string
  skuName: string
  productImg: string
  total: Cents
  discount?: Discount
  hold: Hold

  proof?: Dated<Proof>
  finishedAt?: number
  cause?: C2cRefundScene
  refund?: Refund
  rejection?: Dated<Statement>
  appeal?: Dated<Statement>
  /** The chat message that asks for the review. */
  commentCardId?: string
  deletedBy: Side[]
}

export const partyOf = (order: Order, side: Side) => (side === 'buyer' ? order.buyerId : order.sellerId)
export const sideOf = (order: Order, gamerId: string): Side | undefined =>
  gamerId === order.buyerId ? 'buyer' : gamerId === order.sellerId ? 'seller' : undefined
export const otherSide = (side: Side): Side => (side === 'buyer' ? 'seller' : 'buyer')

export const isReturned = ({ state }: Order) => state === 'CANCEL' || state === 'REFUND'
export const isOpen = (order: Order) => order.state !== 'FINISH' && !isReturned(order)

export const titleOf = ({ productName, skuName }: Pick<Order, 'productName' | 'skuName'>) => `${productName}-${skuName}`

export const causeTexts: Record<C2cRefundScene, string> = {
  CUSTOMER_CANCEL_BEFORE_ACCEPT: '客户取消了订单',
  QVP_REJECT_ACCEPT: 'vez拒绝了接单',
  QVP_TIMEOUT_NOT_ACCEPT: 'vez超时未接单',
  QVP_TIMEOUT_NOT_UPLOAD_SCREENSHOT: 'vez超时未上传服务凭证',
  ADMIN_REFUND_ORDER: '客服已为订单退款',
}
