import { useTimeoutFn } from '@vueuse/core'
import { inject, provide, ref, watch, type InjectionKey, type Ref } from 'vue'

const FAST_SPEED = 1.5 // px per ms: a screen in less than half a second
const IDLE_DELAY = 100 // ms
const LONGEST_FRAME = 33 // ms

const fastScrollKey: InjectionKey<Ref<boolean>> = Symbol('fastScroll')

/**
 * Detects scrolling too fast to read and provides that to descendants. Returns the handler to call with each scroll
 * offset.
 */
export function useFastScroll(): (top: number) => void {
  const isScrollingFast = ref(false)
  provide(fastScrollKey, isScrollingFast)
  let last = { top: 0, time: 0, isFast: false }
  const end = useTimeoutFn(() => (isScrollingFast.value = false), IDLE_DELAY, { immediate: false })

  return top => {
    const time = performance.now()
    // A late frame is not slower scrolling: rendering the deferred images then would make the next frames late too.
    const gap = time - last.time
    const elapsed = gap < IDLE_DELAY ? Math.min(gap, LONGEST_FRAME) : gap
    const isFast = Math.abs(top - last.top) > FAST_SPEED * elapsed
    isScrollingFast.value = isFast && last.isFast // a single jump doesn't count
    last = { top, time, isFast }
    if (isScrollingFast.value) end.start()
  }
}

/**
 * Defers rendering, of images for instance, during fast scrolling: true once scrolling slows down, and from then on.
 */
export function useDeferredRender(): Ref<boolean> {
  const isScrollingFast = inject(fastScrollKey, undefined)
  const isSeen = ref(!isScrollingFast?.value)
  if (isScrollingFast && !isSeen.value)
    watch(
      isScrollingFast,
      () => {
        isSeen.value = true
      },
      { once: true },
    )
  return isSeen
}
