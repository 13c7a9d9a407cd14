/** The second tap of a double tap comes within this many ms, and this many px. */
export const DOUBLE_TAP = 400
const REACH = 40

type Place = Pick<MouseEvent, 'clientX' | 'clientY'>

let lastTap: Place = { clientX: -REACH, clientY: -REACH }
const resting = new Set<Place>()

export const placeOfLastTap = () => lastTap

/**
 * Something has come under the finger: the next row, another button, a sheet. Taps there are ignored for a moment, or
 * the second tap of a double tap would hit it. `useAction` and `Popup` call this by themselves.
 */
export function restAt(place = lastTap) {
  resting.add(place)
  setTimeout(() => resting.delete(place), DOUBLE_TAP)
}

/** Call once, before the app handles any tap. */
export function ignoreDoubleTaps() {
  window.addEventListener(
    'click',
    event => {
      if (!event.detail) return // by keyboard, or by code
      const { clientX, clientY } = event
      const isNear = (place: Place) => Math.hypot(place.clientX - clientX, place.clientY - clientY) < REACH
      if (![...resting].some(isNear)) lastTap = { clientX, clientY }
      else {
        event.preventDefault()
        event.stopImmediatePropagation()
      }
    },
    true,
  )
}
