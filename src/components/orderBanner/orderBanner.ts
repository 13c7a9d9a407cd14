import { showOverlay } from '@shell/overlays'
import type { StdsrvSessionPush } from '@/api/push'
import OrderStrip from './OrderStrip.vue'

const SHOWN = 5000

/** Tells of an order over whatever page is open: for now in one line. `times`: seconds until it closes by itself. */
export function standardServiceBarrage({ times, srvdatas }: { times: number; srvdatas: StdsrvSessionPush }) {
  const close = showOverlay(OrderStrip, {
    text: srvdatas.desc ?? srvdatas.srvName ?? '',
    picture: srvdatas.logoUrl,
    onClose: () => destroy(),
  })
  const timer = setTimeout(close, times > 0 ? times * 1000 : SHOWN)
  function destroy() {
    clearTimeout(timer)
    close()
  }
  return { destroy }
}
