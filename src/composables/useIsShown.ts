import { readonly, ref } from 'vue'
import { onHide, onShow } from '@shell/pages'

/** False while the page is covered or the app is in the background. As a resource's `enabled`, it reads on every show. */
export function useIsShown(initially = true) {
  const isShown = ref(initially)
  onShow(() => (isShown.value = true))
  onHide(() => (isShown.value = false))
  return readonly(isShown)
}
