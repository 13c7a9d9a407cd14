/*
 * Adds to the shared payment what is special to standard orders: a frozen consultation, a timed
 * restriction and an unusable coupon. `usePayment` handles the refusals it knows and passes the
 * others to `failed`, which sets the refs that the dialogs show. From the frozen dialog the buyer
 * either orders without the consultation or starts a new one.
 */
import { ref } from 'vue'
import type { StdsrvCreateOrderRequest } from '@/api/stdsrvOrder'
import { serviceOrderApi } from '@/components/service/serviceOrderApi'
import { imUtil } from '@/utils/chat/imUtil'
import { link } from '@/utils/navigation/link'
import type { OnceOptions } from '@/utils/network/postOnce'
import { readError } from '@/utils/network/readError'
import { showFailure } from '@/utils/network/showFailure'
import { usePayment } from '../pay/usePayment'
import { parseRestriction, type Restriction } from './restriction'

interface Options {
  amount: () => string
  order: () => StdsrvCreateOrderRequest
  onPaid: (imGroupId?: string) => void
  onCouponRefused: () => void
}

/** Creates a standard order, and handles the refusals that only these orders have. */
export function useStdsrvPayment({ amount, order, onPaid, onCouponRefused }: Options) {
  const restriction = ref<Restriction>()
  const showFrozen = ref(false)
  // Once set it stays set, so a retry or a renewed confirmation also leaves the consultation out.
  let skipsConsultation = false

  const create = (options: OnceOptions) =>
    serviceOrderApi.createStdsrvOrderV3({ ...order(), ...(skipsConsultation && { consultingId: '' }) }, options)

  function failed(error: unknown) {
    const { code, message = '' } = readError(error)
    if (code === 'consulting_is_freeze') showFrozen.value = true
    else if (code === 'srv_order.create_order.restrict_time') restriction.value = parseRestriction(message)
    else showFailure(error)
    // Comes on top of the message shown above, so that the caller can react to the coupon as well.
    if (code === 'coupon.unusable') onCouponRefused()
  }

  const payment = usePayment({
    amount,
    goods: () => order().skuId,
    orders: link('/pagesStdsrvOrder/index', { tab: 'consumer', kind: 'std' }),
    create,
    failed,
    // A success may come without data; the caller then gets undefined.
    done: ({ data }) => onPaid(data?.imGroupId),
  })

  function orderWithoutConsultation() {
    showFrozen.value = false
    skipsConsultation = true
    // Goes straight to paying, as the buyer has already confirmed; `submitPay` asks again if the
    // amount has changed.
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
