import { showOverlay } from '@shell/overlays'

/** After a resource update the app must be restarted. */
export const showUpdatePopup = async () => showOverlay((await import('@/components/overlays/UpdatePopup.vue')).default)
