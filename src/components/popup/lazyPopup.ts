import { lazy } from '@shell/lazy'
import { whenIdle } from '@/utils/platform/whenIdle'

/** `Popup` for components on the first screens: loaded when idle, after the first render. */
export const LazyPopup = lazy(() => new Promise<void>(done => whenIdle(done, 1000)).then(() => import('./Popup.vue')))
