/** Translates mouse drags into touch events, so that swipes and pulls work on a desktop. */
const CLICK_TOLERANCE = 8 // px that a click may move

const isText = (element: Element) =>
  Boolean(element.closest('input, textarea, [contenteditable]')) || getComputedStyle(element).userSelect === 'text'

/** The nearest ancestor that scrolls horizontally, which a mouse wheel can't do. */
function horizontalScroller(element: Element | null): HTMLElement | undefined {
  if (!(element instanceof HTMLElement)) return undefined
  const canScroll = element.scrollWidth > element.clientWidth && /auto|scroll/.test(getComputedStyle(element).overflowX)
  return canScroll ? element : horizontalScroller(element.parentElement)
}

let drag: { target: Element; x: number; y: number; strip?: HTMLElement; left: number } | undefined
/** The button went down for a drag, not for a click. */
let wasDrag = false

/** Returns false if a listener prevented the default. */
function dispatchTouch(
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
  const strip = horizontalScroller(target)
  drag = { target, x: event.clientX, y: event.clientY, strip, left: strip?.scrollLeft ?? 0 }
  dispatchTouch('touchstart', target, event)
}
function move(event: PointerEvent) {
  if (!drag) return
  const { target, x, y, strip, left } = drag
  wasDrag ||= Math.hypot(event.clientX - x, event.clientY - y) > CLICK_TOLERANCE
  if (!dispatchTouch('touchmove', target, event) || !strip || !wasDrag) return
  strip.style.scrollSnapType = 'none'
  strip.scrollLeft = left + x - event.clientX
}
function release(event: PointerEvent) {
  if (!drag) return
  const { target, strip } = drag
  drag = undefined
  if (strip) strip.style.scrollSnapType = ''
  dispatchTouch('touchend', target, event)
}

/** A drag must not select text, drag images or end in a click. */
const preventWhileDragging = (event: Event) => {
  if (drag) event.preventDefault()
}
function click(event: MouseEvent) {
  // Keyboard clicks have a `detail` of 0.
  if (wasDrag && event.detail) event.stopImmediatePropagation()
}

export function emulateTouch() {
  const listeners = {
    pointerdown: press,
    pointermove: move,
    pointerup: release,
    pointercancel: release,
    selectstart: preventWhileDragging,
    dragstart: preventWhileDragging,
    click,
  }
  for (const [type, listener] of Object.entries(listeners))
    addEventListener(type, listener as EventListener, { capture: true })
}
