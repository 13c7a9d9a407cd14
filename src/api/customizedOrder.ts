/*
 * Types the orders that a butler writes for a player, from creation through payment and service to
 * finish, cancellation or refund. `CustomizedOrderApi` keys each request by method and path and
 * merges into the `Endpoints` of ./contract. Creation replies with an id, by which the later
 * requests name the order; its state is read back with `getCustomizedOrder`.
 */
import type { Id } from './common'
import type { PayStatus } from './recharge'

export type ServiceItem = '陪玩' | '代练' | '组队' | '雇佣'

export interface ButlerOrderCreateRequest {
  buyGamerId: Id
  skillsrvZoneId: Id
  serviceItem: ServiceItem
  serviceRequire: string
  /**
   * Text here but a number in `CustomizedOrder`, so the price of an order that was read back needs
   * converting before it goes into a request.
   */
  price: string
  /** "2025-3-9 21:30:00", with or without leading zeros. */
  serviceStartDt: string
  serviceEndDt: string
}

export type CustomizedOrderStatus = 'WAIT_PAY' | 'SERVICE' | 'REFUND_APPLY' | 'FINISH' | 'CANCEL'
/**
 * A refund is told by a value here: `CustomizedOrderStatus` has one for the application, but none
 * for a completed refund.
 */
export type CancelStatusScene = 'HOUSEKEEPER_CANCEL' | 'BUY_CANCEL' | 'PAY_EXPIRED_CANCEL' | 'REFUND'

/** An order that a butler has written for a player. */
export interface CustomizedOrder {
  customizedOrderId: string
  status: CustomizedOrderStatus
  /** The viewer's role. */
  orderIdentity: 'BUY' | 'HOUSEKEEPER'
  cancelStatusScene?: CancelStatusScene
  rejectReason: string | null
  /** Seconds left to pay. */
  payCutoffDt: number
  /** It can be cancelled while unpaid, or refunded while in service. */
  canRefund: boolean
  housekeepezAvuzeId: string
  housekeepezAvuzeName: string
  housekeepezAvuzeAvatar: string
  buyGamerId: string
  buyGamerName: string
  buyGamerAvatar: string
  skillsrvZonelogo: string
  skillsrvZoneName: string
  serviceItem: ServiceItem
  serviceRequire: string
  serviceStartDt: string
  serviceEndDt: string
  price: number
  payAmount: number
  createDt: string
}

/** The chat card of a customized order. */
export interface ButlerOrderMessageData {
  businessID:
    'customized_skill_srv_created' | 'customized_skill_srv_apply_refund' | 'customized_skill_srv_status_changed'
  orderId: string
  housekeepezAvuzeId: string
  /**
   * Differs from `CustomizedOrderStatus`: an unpaid order is "NOPAY" here and "WAIT_PAY" there, so
   * the two can't be compared directly.
   */
  status: 'NOPAY' | 'PAYED' | 'SERVICE' | 'FINISH' | 'CANCEL' | 'REFUNDING' | 'REJECTREFUND' | 'ADMINREFUND' | 'REFUND'
  title: string
  desc: string
  logo: string
  amount: number
  content: string
}

interface OrderRef {
  customizedOrderId: Id
}

export interface CustomizedOrderApi {
  /** Butlers only; replies with the order's id. */
  'POST /customizedOrder/createOrder': { once: true; input: ButlerOrderCreateRequest; reply: string }
  'GET /customizedOrder/getCustomizedOrder/:customizedOrderId': { reply: CustomizedOrder }
  'GET /customizedOrder/queryOrderPayStatus/:customizedOrderId': { reply: { platformPayStatus: PayStatus } }
  'POST /customizedOrder/gamerCancelOrder': { input: OrderRef }
  'POST /customizedOrder/housekeeperCancelOrder': { input: OrderRef }
  'POST /customizedOrder/payOrder': { input: OrderRef; reply: true }
  'POST /customizedOrder/confirmOrderFinish': { once: true; input: OrderRef }
  'POST /customizedOrder/applyRefund': { input: OrderRef & { refundReason?: string } }
  'POST /customizedOrder/gamerCancelRefundApply': { input: OrderRef }
}

declare module './contract' {
  // Declaration merging adds the keys for the type checker; nothing of it remains at run time.
  interface Endpoints extends CustomizedOrderApi {}
}
