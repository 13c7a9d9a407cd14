import { useBusEvent } from '@/composables/useBusEvent'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'

/** The numbers of the user's open orders. They follow every order, also one in a list that isn't shown. */
export function useOrderCounts() {
  const counts = useResource(() => http.get('/c2c/order/statisticsInProgressOrderCount'))
  useBusEvent('c2c_order_changed', () => void counts.refresh())
  useBusEvent('stdsrv_order_changed', () => void counts.refresh())
  return counts
}
