import { ref } from 'vue'
import type { StdsrvCreateOrderRequest } from '@/api/stdsrvOrder'
import { serviceOrderApi } from '@/components/service/serviceOrderApi'
import { imUtil } from '@/utils/chat/imUtil'
import { readError } from '@/utils/network/readError'
import { showFailure } from '@/utils/network/showFailure'
import type { RequestIds } from '../pay/requestIds'
import { usePayment } from '../pay/usePayment'
import { parseRestriction, type Restriction } from './restriction'

interface Options {
  requestIds: RequestIds
  amount: () => string
  order: () => Omit<StdsrvCreateOrderRequest, 'requestId'>
  onPaid: (imGroupId?: string) => void
  onCouponRefused: () => void
}

/** Creates a standard order, and handles the refusals that only these orders have. */
export function useStdsrvPayment({ requestIds, amount, order, onPaid, onCouponRefused }: Options) {
  const restriction = ref<Restriction>()
  const showFrozen = ref(false)
  let skipsConsultation = false

  function create() {
    const request = { ...order(), ...(skipsConsultation && { consultingId: '' }) }
    return requestIds.send(String(request.skuId), requestId =>
      serviceOrderApi.createStdsrvOrderV3({ ...request, requestId }),
    )
  }

  function failed(error: unknown) {
    const { code, message = '' } = readError(error)
    if (code === 'consulting_is_freeze') showFrozen.value = true
    else if (code === 'srv_order.create_order.restrict_time') restriction.value = parseRestriction(message)
    else showFailure(error)
    if (code === 'coupon.unusable') onCouponRefused()
  }

  const payment = usePayment({ amount, create, failed, done: ({ data }) => onPaid(data?.imGroupId) })

  function orderWithoutConsultation() {
    showFrozen.value = false
    skipsConsultation = true
    return payment.submitPay()
  }

  function consultAgain() {
    showFrozen.value = false
    return payment.action.run(
      () => serviceOrderApi.createConsulting({ productId: order().productId }),
      ({ data: groupId }) => (groupId ? { go: () => imUtil.openSrvChat(groupId, true) } : undefined),
      { loading: '' },
    )
  }

  return { payment, restriction, showFrozen, orderWithoutConsultation, consultAgain }
}
