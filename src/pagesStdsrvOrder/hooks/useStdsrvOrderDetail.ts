import type { StdsrvOrder } from '@/api/stdsrvOrder'
import { useOrderDetail } from '@/components/order/useOrderDetail'
import { useBusEvent } from '@/composables/useBusEvent'
import { sameId } from '@/utils/sameId'

/** The order of a detail page, which also follows the pushes about it. */
export function useStdsrvOrderDetail(hasId: boolean, fetch: () => Promise<{ data?: StdsrvOrder | null }>) {
  const order = useOrderDetail(hasId, fetch)
  useBusEvent('stdsrv_order_changed', imGroupId => {
    if (sameId(imGroupId, order.data?.imGroupId)) void order.refresh()
  })
  return order
}
