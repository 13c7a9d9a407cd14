import { getCurrentScope } from 'vue'
import { useOrderDetail } from '@/components/order/useOrderDetail'
import { useAction } from '@/composables/useAction'
import { http } from '@/utils/network/http'
import { postOnce } from '@/utils/network/postOnce'
import { markRead } from '@/utils/time/readTime'
import { view } from '@/utils/ui/viewUtil'

/** A customized order and its steps. They share one guard, which holds until the order has been read again. */
export function useCustomizedOrder(customizedOrderId: string) {
  const id = { customizedOrderId }
  const order = useOrderDetail(!!customizedOrderId, () =>
    http.get('/customizedOrder/getCustomizedOrder/:customizedOrderId', id).then(markRead),
  )
  const action = useAction({ changes: order.refresh })
  const scope = getCurrentScope()

  function step(request: () => Promise<unknown>, message: string) {
    function done() {
      void view.showToast(message)
      return order.refresh()
    }
    return action.run(request, done)
  }

  async function onPaid({ data }: { data?: boolean }) {
    if (data) await view.showToast('支付成功')
    if (scope?.active) await order.refresh()
  }

  const steps = {
    submitPay: () =>
      action.run(() => http.post('/customizedOrder/payOrder', id), onPaid, {
        loading: '',
        outcome: { done: '支付成功', unsure: '付款可能已成功，请以订单状态为准' },
      }),
    gamerCancelOrder: () => step(() => http.post('/customizedOrder/gamerCancelOrder', id), '取消订单成功'),
    housekeeperCancelOrder: () => step(() => http.post('/customizedOrder/housekeeperCancelOrder', id), '取消订单成功'),
    confirmOrderFinish: () => step(() => postOnce('/customizedOrder/confirmOrderFinish', id), '确认完成'),
    applyRefund: (refundReason?: string) =>
      step(() => http.post('/customizedOrder/applyRefund', { ...id, refundReason }), '提交成功，请耐心等待处理'),
    gamerCancelRefundApply: () => step(() => http.post('/customizedOrder/gamerCancelRefundApply', id), '取消成功'),
  }

  return { order, action, steps }
}
