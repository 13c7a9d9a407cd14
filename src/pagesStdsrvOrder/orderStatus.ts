import type { StdsrvOrder, StdsrvOrderLeave } from '@/api/stdsrvOrder'

/** The seconds until a proven service counts as confirmed, if that countdown runs. */
export function autoFinishSeconds(
  order: Pick<StdsrvOrder, 'status' | 'hasProof' | 'refundStatus' | 'autoFinishSecond'>,
): number | undefined {
  if (order.status !== 'SRVING' || !order.hasProof || order.refundStatus === 'APPLY') return undefined
  const seconds = parseFloat(String(order.autoFinishSecond)) // may come as text
  return Number.isFinite(seconds) ? Math.max(seconds, 0) : undefined
}

/** The id by which a list reads the order again. */
export function leaveNotice(
  order: Pick<StdsrvOrder, 'status' | 'orderId' | 'orderAcceptId' | 'orderRefundId'>,
): StdsrvOrderLeave {
  const { status, orderId, orderAcceptId, orderRefundId } = order
  if (orderAcceptId) return { id: orderAcceptId, type: 'ORDER_ACCEPT' }
  if (orderRefundId && status !== 'CANCEL' && status !== 'CANCELING') return { id: orderRefundId, type: 'ORDER_REFUND' }
  return { id: orderId, type: 'ORDER' }
}

/** The same by the row's own key, which never changes. */
export const rowNotice = ({ status, orderId, orderAcceptId }: StdsrvOrder) =>
  leaveNotice({ status, orderId, orderAcceptId })
