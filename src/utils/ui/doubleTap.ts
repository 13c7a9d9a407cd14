/** The second tap of a double tap comes within this many ms. */
export const DOUBLE_TAP = 400
const REACH = 40 // px around the first

type Place = Pick<MouseEvent, 'clientX' | 'clientY'>

let lastTap: Place | undefined
window.addEventListener('click', event => event.detail && (lastTap = event), true)

export const placeOfLastTap = () => lastTap

/**
 * Something has come under the finger: the next row, another button, a sheet. For a moment that place is covered, or the
 * second tap of a double tap would hit it. `useAction` and `Popup` call this by themselves.
 */
export function restAt(place = lastTap) {
  if (!place) return
  const cover = document.createElement('i')
  cover.style.cssText =
    `position:fixed;z-index:99999;width:${2 * REACH}px;height:${2 * REACH}px;border-radius:50%;` +
    `left:${place.clientX - REACH}px;top:${place.clientY - REACH}px`
  cover.onmousedown = event => event.preventDefault() // or it would take the focus, and close the keyboard
  document.body.append(cover)
  setTimeout(() => cover.remove(), DOUBLE_TAP)
}
