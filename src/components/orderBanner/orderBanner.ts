import { showOverlay } from '@shell/overlays'
import type { StdsrvSessionPush } from '@/api/push'
import OrderStrip from './OrderStrip.vue'

const DEFAULT_DURATION = 5000

/** Shows an order notification above the current page. `times`: seconds until it closes. */
export function standardServiceBarrage({ times, srvdatas }: { times: number; srvdatas: StdsrvSessionPush }) {
  const close = showOverlay(OrderStrip, {
    text: srvdatas.desc ?? srvdatas.srvName ?? '',
    picture: srvdatas.logoUrl,
    onClose: () => destroy(),
  })
  const timer = setTimeout(close, times > 0 ? times * 1000 : DEFAULT_DURATION)
  function destroy() {
    clearTimeout(timer)
    close()
  }
  return { destroy }
}
