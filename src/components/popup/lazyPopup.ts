import { lazy } from '@shell/lazy'
import { whenIdle } from '@/utils/platform/whenIdle'

/** The popup for components that stand on the first screens: it arrives after the first drawing, before anybody opens it. */
export const LazyPopup = lazy(() => new Promise<void>(whenIdle).then(() => import('./Popup.vue')))
