import { lazy } from '@shell/lazy'
import { showOverlay } from '@shell/overlays'
import type { StdsrvSessionPush } from '@/api/push'

const OrderBanner = lazy(() => import('./OrderBanner.vue'))

/** Shows an order push above all pages until `endTime`; without one it waits for the user. */
export function standardServiceBarrage({ endTime, srvdatas }: { endTime?: number; srvdatas: StdsrvSessionPush }) {
  const destroy = showOverlay(OrderBanner, {
    push: srvdatas,
    endTime,
    onClose: () => destroy(),
  })
  return { destroy }
}
