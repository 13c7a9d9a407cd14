import type { C2cOrder } from '@/api/c2cOrder'

export type OrderStep = 'accept' | 'prove' | 'finish'

/** The end of an order's card: a button (`func` and `text`) or a label, above a countdown of `times` seconds. */
export interface CardAction {
  func?: OrderStep
  text?: string
  statusText?: string
  times?: number
}

type Stage = Pick<C2cOrder, 'status' | 'refundStatus'> & Partial<Pick<C2cOrder, 'countDownInfo'>>

export function returnBtn({ status, refundStatus, countDownInfo }: Stage, isQvp: boolean): CardAction {
  const { acceptOrderDdlSeconds: times, refundProcessDdlSeconds, appealDdlSeconds } = countDownInfo ?? {}
  switch (status === 'REFUND_APPLY' ? refundStatus : status) {
    case 'MATCH':
      return isQvp ? { func: 'accept', text: '接单', times } : { statusText: '待接单', times }
    case 'SERVICE':
      return isQvp ? { func: 'prove', text: '完成服务' } : { statusText: '进行中' }
    case 'COMPLETE':
      return isQvp ? { statusText: '待客户确认' } : { func: 'finish', text: '确认完成' }
    case 'PENDING_REFUND':
      return isQvp ? { statusText: '待处理', times: refundProcessDdlSeconds } : { statusText: '申请退款中' }
    case 'REJECT_REFUND':
      return isQvp ? { statusText: '客户处理中' } : { statusText: '退款失败', times: appealDdlSeconds }
    case 'APPEAL':
      return { statusText: '申诉中' }
    default:
      return {}
  }
}
