import type { BenefitCardOrder, BenefitCardOrderStatus } from '@/api/benefitCard'

export const benefitCardOrderStatus: Record<BenefitCardOrderStatus, string> = {
  WAIT_PAY: '待支付',
  PAYING: '支付中',
  SENDING: '权益下发中',
  FINISH: '购买成功',
  CANCEL: '交易取消',
  CLOSED: '交易关闭',
  REFUND: '已退款',
}

/** Blocks the next purchase until it is paid or cancelled. */
export const isOpenOrder = ({ status }: BenefitCardOrder) => ['WAIT_PAY', 'PAYING'].includes(status)

export const orderTime = ({ status, createDt, payDt }: BenefitCardOrder) =>
  ['WAIT_PAY', 'CANCEL', 'PAYING'].includes(status)
    ? { title: '下单时间', value: createDt }
    : { title: '支付时间', value: payDt }
