import { readonly, ref, watch } from 'vue'
import { globalTimer } from '@/utils/time/globalTimer'

let lastId = 0

/**
 * The whole seconds left until `endTime` (as `Date.now()` counts), or 0 without one. A new end time starts over.
 * `onEnd` runs once when the count reaches 0, or at once if that time had already passed.
 */
export function useCountdown(endTime: () => number | undefined, onEnd?: () => void) {
  const key = `countdown ${++lastId}`
  const seconds = ref(0)
  const stop = () => globalTimer.removeTimer(key)

  watch(
    endTime,
    (end = 0, _, onCleanup) => {
      const update = () => (seconds.value = Math.max(0, Math.ceil((end - Date.now()) / 1000)))
      function tick() {
        if (update()) return
        stop()
        onEnd?.()
      }
      const isOver = !update() && end > 0
      const late = isOver && onEnd ? setTimeout(onEnd) : undefined
      if (seconds.value) globalTimer.addTimer(key, tick, 0)
      onCleanup(() => {
        clearTimeout(late)
        stop()
      })
    },
    { immediate: true, flush: 'sync' },
  )
  return readonly(seconds)
}
