import { defineAsyncComponent } from 'vue'

const idle = () => new Promise<unknown>(free => { (globalThis.requestIdleCallback ?? setTimeout)(free) })

/** The popup for components that stand on the first screens: it arrives after the first drawing, before anybody opens it. */
export const LazyPopup = defineAsyncComponent(() => idle().then(() => import('./Popup.vue')))
