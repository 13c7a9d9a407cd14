import { useEventListener } from '@vueuse/core'
import { ref, type ShallowRef } from 'vue'
import { usePage } from '@shell/pages'

/** For a `NavBar` that fills in gradually: 0 at the top of the page, 1 once it has scrolled by the bar's height. */
export function useBarOpacity(bar: Readonly<ShallowRef<{ height: () => number } | null>>) {
  const page = usePage()
  const opacity = ref(0)
  useEventListener(
    () => page.scroller,
    'scroll',
    () => (opacity.value = Math.min(1, page.scroller!.scrollTop / bar.value!.height())),
    { passive: true },
  )
  return opacity
}
