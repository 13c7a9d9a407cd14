import { lazy } from '@shell/lazy'

const PATIENCE = 2000
const idle = () => new Promise<unknown>(free => {
  if ('requestIdleCallback' in globalThis) requestIdleCallback(free, { timeout: PATIENCE })
  else setTimeout(free)
})

/** The popup for components that stand on the first screens: it arrives after the first drawing, before anybody opens it. */
export const LazyPopup = lazy(() => idle().then(() => import('./Popup.vue')))
