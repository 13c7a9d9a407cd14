import { lazy } from '@shell/lazy'
import { showOverlay } from '@shell/overlays'
import type { StdsrvSessionPush } from '@/api/push'

const OrderBanner = lazy(() => import('./OrderBanner.vue'))

/** Shows an order push above all pages. `times`: seconds until it closes; with 0 it waits for the user. */
export function standardServiceBarrage({ times, srvdatas }: { times: number; srvdatas: StdsrvSessionPush }) {
  const destroy = showOverlay(OrderBanner, {
    push: srvdatas,
    endTime: times ? Date.now() + times * 1000 : undefined,
    onClose: () => destroy(),
  })
  return { destroy }
}
