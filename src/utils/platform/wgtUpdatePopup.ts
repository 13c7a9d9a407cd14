import { showOverlay } from '@shell/overlays'

/** The app's resources were updated: the only way on is to open it again. */
export const showUpdatePopup = async () => showOverlay((await import('@/components/overlays/UpdatePopup.vue')).default)
