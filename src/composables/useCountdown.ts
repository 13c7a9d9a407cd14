import { readonly, ref, watch } from 'vue'
import { globalTimer } from '@/utils/time/globalTimer'

let lastId = 0

/**
 * The whole seconds left until `endTime` (as `Date.now()` counts), or 0 without one. A new end time starts over.
 * `onEnd` runs once when the count reaches 0, and not for a time that had already passed.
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
      if (update()) globalTimer.addTimer(key, tick, 0)
      onCleanup(stop)
    },
    { immediate: true, flush: 'sync' },
  )
  return readonly(seconds)
}
