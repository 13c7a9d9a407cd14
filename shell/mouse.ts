/** Lets a mouse turn, throw and pull what a finger does: a held button is told as a touch. The wheel scrolls as ever. */
const STRAY = 8 // px that a click may move

const isText = (element: Element) =>
  Boolean(element.closest('input, textarea, [contenteditable]')) || getComputedStyle(element).userSelect === 'text'

/** What scrolls sideways around an element: wheels only go up and down. */
function stripAround(element: Element | null): HTMLElement | undefined {
  if (!(element instanceof HTMLElement)) return undefined
  const canScroll = element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX)
  return canScroll ? element : stripAround(element.parentElement)
}

let drag: { target: Element; x: number; y: number; strip?: HTMLElement; left: number } | undefined
/** The button went down for a drag, not for a click. */
let wasDrag = false

/** False: somebody has taken the touch for something of their own. */
function tell(
  type: 'touchstart' | 'touchmove' | 'touchend',
  target: Element,
  { clientX, clientY, pageX, pageY }: PointerEvent,
) {
  const finger = { identifier: 0, target, clientX, clientY, pageX, pageY }
  const touches = type === 'touchend' ? [] : [finger]
  const event = new Event(type, { bubbles: true, cancelable: true, composed: true })
  return target.dispatchEvent(Object.assign(event, { touches, targetTouches: touches, changedTouches: [finger] }))
}

function press(event: PointerEvent) {
  wasDrag = false
  const target = event.target as Element
  if (event.pointerType !== 'mouse' || event.button || isText(target)) return
  const strip = stripAround(target)
  drag = { target, x: event.clientX, y: event.clientY, strip, left: strip?.scrollLeft ?? 0 }
  tell('touchstart', target, event)
}
function move(event: PointerEvent) {
  if (!drag) return
  const { target, x, y, strip, left } = drag
  wasDrag ||= Math.hypot(event.clientX - x, event.clientY - y) > STRAY
  if (!tell('touchmove', target, event) || !strip || !wasDrag) return
  strip.style.scrollSnapType = 'none'
  strip.scrollLeft = left + x - event.clientX
}
function release(event: PointerEvent) {
  if (!drag) return
  const { target, strip } = drag
  drag = undefined
  if (strip) strip.style.scrollSnapType = ''
  tell('touchend', target, event)
}

/** A drag neither selects text, nor carries pictures away, nor ends in a click. */
const keepStill = (event: Event) => {
  if (drag) event.preventDefault()
}
function click(event: MouseEvent) {
  // Keys click too; theirs count no presses.
  if (wasDrag && event.detail) event.stopImmediatePropagation()
}

export function touchByMouse() {
  const listeners = {
    pointerdown: press,
    pointermove: move,
    pointerup: release,
    pointercancel: release,
    selectstart: keepStill,
    dragstart: keepStill,
    click,
  }
  for (const [type, listener] of Object.entries(listeners))
    addEventListener(type, listener as EventListener, { capture: true })
}
