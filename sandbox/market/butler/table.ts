import type {
  ButlerOrderMessageData,
  CancelStatusScene,
  CustomizedOrderStatus,
  ServiceItem,
} from '../../../src/api/customizedOrder'
import { MINUTE } from '../../clock'
import type { Zone } from '../catalogue'
import type { Hold } from '../ledger'
import type { Stateful, Transition } from '../lifeCycle'
import type { Cents } from '../money'

/** What the butler writes down. */
export interface Terms {
  buyerId: string
  zone: Zone
  item: ServiceItem
  requirements: string
  price: Cents
  startsAt: number
  endsAt: number
}

export interface ButlerOrder extends Stateful, Terms {
  id: string
  state: CustomizedOrderStatus
  butlerId: string
  createdAt: number
  hold?: Hold
  cancelScene?: CancelStatusScene
  refundReason?: string
  rejectReason?: string
}

export type Side = 'buyer' | 'butler' | 'staff'
export type Action = 'pay' | 'cancel' | 'finish' | 'applyRefund' | 'withdrawRefund' | 'agree' | 'refuse' | 'refund'

export interface Row extends Transition<ButlerOrder> {
  by?: Side
  action?: Action
  money?: 'pay' | 'earn' | 'back'
  scene?: CancelStatusScene
  /** The status and the text of the card in the pair's chat. */
  card: ButlerOrderMessageData['status']
  text: string
}

const notRefusedYet = (order: ButlerOrder) => !order.rejectReason

// prettier-ignore
export const table: Row[] = [
  { from: ['WAIT_PAY'],     by: 'buyer',  action: 'pay',            to: 'SERVICE',      money: 'pay',                   card: 'PAYED',        text: '订单已支付，管家将按约定时间安排服务' },
  { from: ['WAIT_PAY'],     by: 'buyer',  action: 'cancel',         to: 'CANCEL',       scene: 'BUY_CANCEL',            card: 'CANCEL',       text: '玩家取消了订单' },
  { from: ['WAIT_PAY'],     by: 'butler', action: 'cancel',         to: 'CANCEL',       scene: 'HOUSEKEEPER_CANCEL',    card: 'CANCEL',       text: '管家取消了订单' },
  { from: ['WAIT_PAY'],     after: 30 * MINUTE,                     to: 'CANCEL',       scene: 'PAY_EXPIRED_CANCEL',    card: 'CANCEL',       text: '超时未支付，订单已取消' },
  { from: ['SERVICE'],      by: 'buyer',  action: 'finish',         to: 'FINISH',       money: 'earn',                  card: 'FINISH',       text: '玩家已确认服务完成' },
  { from: ['SERVICE'],      by: 'buyer',  action: 'applyRefund',    to: 'REFUND_APPLY', when: notRefusedYet,            card: 'REFUNDING',    text: '玩家申请全额退款' },
  { from: ['SERVICE'],      by: 'staff',  action: 'refund',         to: 'CANCEL',       money: 'back', scene: 'REFUND', card: 'ADMINREFUND',  text: '平台已取消订单，V币已全额退回' },
  { from: ['REFUND_APPLY'], by: 'buyer',  action: 'withdrawRefund', to: 'SERVICE',                                      card: 'SERVICE',      text: '玩家撤销了退款申请，服务继续' },
  { from: ['REFUND_APPLY'], by: 'staff',  action: 'refuse',         to: 'SERVICE',                                      card: 'REJECTREFUND', text: '退款申请未通过，服务继续' },
  { from: ['REFUND_APPLY'], by: 'staff',  action: 'agree',          to: 'CANCEL',       money: 'back', scene: 'REFUND', card: 'REFUND',       text: '退款申请已通过，V币已全额退回' },
]
