const DURATION = 350
const MOVE_TOLERANCE = 10

/** Long-press listeners, for `v-bind="longPress(open)"`. The click that ends the press is suppressed. */
export function longPress(press: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  let from = [0, 0]
  let pressed = false
  const end = () => clearTimeout(timer)
  return {
    onPointerdown({ clientX, clientY }: PointerEvent) {
      end()
      pressed = false
      from = [clientX, clientY]
      timer = setTimeout(() => {
        pressed = true
        press()
      }, DURATION)
    },
    onPointermove({ clientX, clientY }: PointerEvent) {
      if (Math.hypot(clientX - from[0]!, clientY - from[1]!) > MOVE_TOLERANCE) end()
    },
    onPointerup: end,
    onPointercancel: end,
    onPointerleave: end,
    // The click would land on whatever the press has opened under the finger.
    onTouchend(event: TouchEvent) {
      if (pressed && event.cancelable) event.preventDefault()
    },
    // The right button and the menu key do the same. A long touch has done it before this event.
    onContextmenu(event: Event) {
      event.preventDefault()
      end()
      if (!pressed) press()
    },
    onClickCapture(event: Event) {
      if (pressed) event.stopImmediatePropagation()
      pressed = false
    },
  }
}
