import { ref } from 'vue'

interface Limits {
  /** How far up, in px, the finger must be when it lifts. */
  distance: number
  /** A finger that gets above this line of the screen need not lift. */
  edge: number
}

/** An element that follows a finger upwards. Bind `listeners` with `v-on` and move the element up by `lift`. */
export function useSwipeAway(limitsAtStart: () => Limits, onAway: () => void) {
  const lift = ref(0)
  let swipe: (Limits & { startY: number }) | undefined

  function end(isAway: boolean) {
    swipe = undefined
    if (isAway) onAway()
    else lift.value = 0
  }

  const listeners = {
    touchstart: ({ touches }: TouchEvent) => void (swipe = { ...limitsAtStart(), startY: touches[0]!.clientY }),
    touchmove({ touches }: TouchEvent) {
      if (!swipe) return
      const { clientY } = touches[0]!
      lift.value = Math.max(0, swipe.startY - clientY)
      if (clientY < swipe.edge) end(true)
    },
    touchend: () => swipe && end(lift.value > swipe.distance),
    touchcancel: () => end(false),
  }
  return { lift, listeners }
}
