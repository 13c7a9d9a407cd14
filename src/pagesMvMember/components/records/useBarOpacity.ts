import { useIntersectionObserver } from '@vueuse/core'
import { ref, useTemplateRef } from 'vue'

const STEPS = Array.from({ length: 11 }, (_, i) => i / 10)

/** How white a navigation bar is: it fills in while the spacer below it (a template ref) scrolls away. */
export function useBarOpacity(spacer: string) {
  const opacity = ref(1)
  useIntersectionObserver(
    useTemplateRef<HTMLElement>(spacer),
    entries => (opacity.value = 1 - entries.at(-1)!.intersectionRatio),
    { threshold: STEPS },
  )
  return opacity
}
