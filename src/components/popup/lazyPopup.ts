import { defineAsyncComponent } from 'vue'

/** The popup for components that stand on the first screens: it arrives after the first drawing, before anybody opens it. */
export const LazyPopup = defineAsyncComponent(() => import('./Popup.vue'))
