import type { StdsrvOrderStatus } from '@/api/stdsrvOrder'

export const ORDER_STATUS: { [Status in StdsrvOrderStatus]: Status } = {
  MATCH: 'MATCH',
  WAIT_START: 'WAIT_START',
  SRVING: 'SRVING',
  FINISH: 'FINISH',
  WAIT_COMMENT: 'WAIT_COMMENT',
  REFUNDING: 'REFUNDING',
  REFUND: 'REFUND',
  REFUNDFAIL: 'REFUNDFAIL',
  CANCELING: 'CANCELING',
  CANCEL: 'CANCEL',
}

/** The kinds of entry in the "更多" menu. */
export const ORDER_MORE_ACTION = { CANCEL: 'CANCEL', APPEAL: 'APPEAL' } as const

/** What a row says in place of its amount. */
export const REFUND_LABELS: Partial<Record<StdsrvOrderStatus, string>> = {
  REFUND: '客服已同意该退款，查看详情',
  REFUNDING: '客服正在处理，请稍等',
  REFUNDFAIL: '客服拒绝了该退款，查看理由',
  CANCEL: '已极速退款',
}
