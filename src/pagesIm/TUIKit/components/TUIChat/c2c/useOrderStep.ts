import { ref, shallowRef } from 'vue'
import type { C2cOrder } from '@/api/c2cOrder'
import { isViewer } from '@/components/chat/cards/viewer'
import { orderButtons, type C2cOrderAction } from '@/components/order/c2c/orderButtons'
import { useOpenOrder } from '@/components/order/useOpenOrder'
import { useAction } from '@/composables/useAction'
import { useBusEvent } from '@/composables/useBusEvent'
import { bus } from '@/utils/bus'
import { http } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'
import { processError } from '@/utils/network/processError'
import { sameId } from '@/utils/sameId'
import { view } from '@/utils/ui/viewUtil'

/** The steps of an order that the chat asks for: two questions and two forms. */
export type OrderStep = Extract<C2cOrderAction, 'accept' | 'finishSrv' | 'uploadProof' | 'comment'>

const takes = (order: C2cOrder, step: OrderStep) =>
  orderButtons(order, isViewer(order.qvpGamerId), 'detail').some(({ action }) => action === step)

const request = (orderId: string) => http.get('/c2c/order/:orderId/info', { orderId })

/** The step that the user is asked for, with its order. It lapses once the order takes it no more. */
export function useOrderStep() {
  const step = ref<OrderStep>()
  const known = shallowRef<C2cOrder>()
  const { order, answered, open } = useOpenOrder<C2cOrder>({
    latest: () => known.value,
    fits: one => !step.value || takes(one, step.value),
    close: () => (step.value = undefined),
    refresh: ({ orderId }) => bus.emit('c2c_order_changed', orderId),
  })

  const refresh = latest(request)
  useBusEvent('c2c_order_changed', orderId => {
    if (step.value && sameId(order.value?.orderId, orderId))
      refresh(orderId).then(({ data }) => (known.value = data ?? known.value), processError)
  })

  function take(next: OrderStep, of: C2cOrder) {
    refresh.drop()
    known.value = of
    open(of)
    step.value = next
  }

  const reading = useAction()
  return {
    step,
    order,
    answered,
    take,
    /** The card that asks for a review is as old as the end of the service: a refund may have come since. */
    review: (orderId: string) =>
      reading.run(
        () => request(orderId),
        ({ data }) => {
          if (data && takes(data, 'comment')) take('comment', data)
          else void view.showToast('该订单当前不能评价')
        },
        { reads: true },
      ),
  }
}
