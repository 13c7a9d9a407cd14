import { promiseTimeout } from '@vueuse/core'
import { reactive, shallowRef } from 'vue'
import { stack } from '@shell/pages'
import type { OrderPayStatus } from '@/api/orderPayment'
import { useAction } from '@/composables/useAction'
import { usePoll } from '@/composables/usePoll'
import { router } from '@/utils/navigation/routerUtil'
import { showFailure } from '@/utils/network/showFailure'
import type { PaidOrders } from './paidOrders'

const TRIES = 31
const LEAVE_DELAY = 1500

/** Asks the server for an order's payment until it has an answer. Without a payment the page moves on to the list. */
export function usePayResult<Status extends OrderPayStatus>(orders: PaidOrders<Status>, orderId = '') {
  const poll = usePoll({ tries: TRIES })
  const following = useAction()
  const cancelling = useAction()
  const paid = shallowRef<Status>()

  async function queryOrderPayStatus() {
    if (!orderId) return 'unpaid'
    const { data } = await orders.payStatus(orderId)
    if (!data) return undefined // not known yet
    if (['NOT_ORDER', 'NOT_PAY', 'CANCEL'].includes(data.platformPayStatus)) return 'unpaid'
    return data.platformPayStatus === 'PAY_SUCC' ? data : undefined
  }

  const go = () =>
    // A list that led here returns, and is not opened twice.
    stack.at(-2)?.url === orders.listPage ? router.goBack() : router.redirectTo(orders.listPage)
  const follow = () =>
    following.run(
      () => poll.start(queryOrderPayStatus),
      result => {
        if (result === 'unpaid' || result === 'timeout') return { say: '未查询到支付状态', go }
        if (result !== 'stopped') paid.value = result
      },
      {
        failed(error) {
          showFailure(error)
          return { shown: promiseTimeout(LEAVE_DELAY), go }
        },
      },
    )
  void follow()

  const goDetail = () => router.redirectTo(orders.detailPage(orderId))

  function cancelPay() {
    if (following.leaving) return
    // Its answer would also say "cancelled", and lead elsewhere.
    poll.stop()
    void cancelling.run(
      () => orders.cancelPay(orderId),
      () => ({ go: goDetail }),
      {
        failed(error) {
          showFailure(error)
          void follow()
        },
      },
    )
  }

  return reactive({ paid, goDetail, cancelPay })
}
