import type { C2cOrder } from '@/api/c2cOrder'
import { stageOf } from '@/components/order/c2c/orderButtons'
import type { OrderStep } from '../useOrderStep'

/** The end of an order's card: a button (`func` and `text`) or a label, above a countdown of `times` seconds. */
interface CardAction {
  func?: OrderStep
  text?: string
  statusText?: string
  times?: number
}

type OrderState = Pick<C2cOrder, 'status' | 'refundStatus'> & Partial<Pick<C2cOrder, 'countDownInfo'>>

export function returnBtn(order: OrderState, isQvp: boolean): CardAction {
  const { acceptOrderDdlSeconds: times, refundProcessDdlSeconds, appealDdlSeconds } = order.countDownInfo ?? {}
  switch (stageOf(order)) {
    case 'MATCH':
      return isQvp ? { func: 'accept', text: '接单', times } : { statusText: '待接单', times }
    case 'SERVICE':
      return isQvp ? { func: 'uploadProof', text: '完成服务' } : { statusText: '进行中' }
    case 'COMPLETE':
      return isQvp ? { statusText: '待客户确认' } : { func: 'finishSrv', text: '确认完成' }
    case 'REFUND_APPLY/PENDING_REFUND':
      return isQvp ? { statusText: '待处理', times: refundProcessDdlSeconds } : { statusText: '申请退款中' }
    case 'REFUND_APPLY/REJECT_REFUND':
      return isQvp ? { statusText: '客户处理中' } : { statusText: '退款失败', times: appealDdlSeconds }
    case 'REFUND_APPLY/APPEAL':
      return { statusText: '申诉中' }
    default:
      return {}
  }
}
