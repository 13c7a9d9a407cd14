import { onShow } from '@shell/pages'
import { useResource } from '@/composables/useResource'
import { view } from '@/utils/ui/viewUtil'

/** The order of a detail page, for `OrderDetailLayout`. It is read again silently whenever the page returns. */
export function useOrderDetail<Order>(hasId: boolean, fetch: () => Promise<{ data?: Order | null }>) {
  const order = useResource(fetch, { enabled: () => hasId })
  if (!hasId) void view.showToast('订单信息有误，请稍后重试')
  onShow(() => {
    if (order.data) void order.refresh()
  })
  return order
}
