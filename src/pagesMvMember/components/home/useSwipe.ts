const THRESHOLD = 60

/** Touch handlers that report a horizontal swipe: -1 to the previous card, 1 to the next. */
export function useSwipe(swiped: (step: -1 | 1) => void) {
  let startX = 0
  let currentX = 0
  return {
    touchstart({ touches }: TouchEvent) {
      startX = currentX = touches[0]!.clientX
    },
    touchmove({ touches }: TouchEvent) {
      currentX = touches[0]!.clientX
    },
    touchend() {
      const way = currentX - startX
      if (Math.abs(way) > THRESHOLD) swiped(way > 0 ? -1 : 1)
    },
  }
}
