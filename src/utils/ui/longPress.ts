const MOMENT = 350
const SLIP = 10

/** Listeners to bind (`v-bind="longPress(open)"`): a finger that rests for a moment. The tap that ends the press is no tap. */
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
      }, MOMENT)
    },
    onPointermove({ clientX, clientY }: PointerEvent) {
      if (Math.hypot(clientX - from[0]!, clientY - from[1]!) > SLIP) end()
    },
    onPointerup: end,
    onPointercancel: end,
    onPointerleave: end,
    // The click would fall on whatever the press has opened under the finger.
    onTouchend(event: TouchEvent) {
      if (pressed && event.cancelable) event.preventDefault()
    },
    onContextmenu: (event: Event) => event.preventDefault(),
    onClickCapture(event: Event) {
      if (pressed) event.stopImmediatePropagation()
      pressed = false
    },
  }
}
