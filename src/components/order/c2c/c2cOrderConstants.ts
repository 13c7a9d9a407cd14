import type { C2cRefundScene } from '@/api/c2cOrder'

/** The titles of refunds that the buyer didn't request, by `refundSourceScene`. */
export const C2C_CANCEL_REASON: Record<C2cRefundScene, string> = {
  CUSTOMER_CANCEL_BEFORE_ACCEPT: '客户取消订单',
  QVP_REJECT_ACCEPT: 'vez拒绝接单',
  QVP_TIMEOUT_NOT_ACCEPT: 'vez超时未接单',
  QVP_TIMEOUT_NOT_UPLOAD_SCREENSHOT: 'vez超时未上传服务凭证',
  ADMIN_REFUND_ORDER: '客服退款',
}
