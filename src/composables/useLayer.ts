import { watch, type Ref } from 'vue'
import { addLayer, usePage } from '@shell/pages'

/** While `show` is true, a back press closes this instead of leaving the page. */
export function useLayer(show: Ref<boolean>, close: () => unknown = () => (show.value = false)) {
  const page = usePage()
  watch(show, (isOpen, _, clean) => isOpen && clean(addLayer(page, close)), { immediate: true })
}
