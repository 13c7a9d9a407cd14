import { useEventListener } from '@vueuse/core'

/** In px. The browser's own bars take less. */
const MIN_KEYBOARD_HEIGHT = 120

/** Android's back key closes the keyboard without a blur event: only the viewport returns to its full height. */
export function onKeyboardClose(callback: () => void) {
  const viewport = window.visualViewport
  if (!viewport) return
  let { width, height: fullHeight } = viewport
  let wasOpen = false

  useEventListener(viewport, 'resize', () => {
    const isRotated = viewport.width !== width
    width = viewport.width
    fullHeight = isRotated ? viewport.height : Math.max(fullHeight, viewport.height)
    const isOpen = fullHeight - viewport.height > MIN_KEYBOARD_HEIGHT
    if (wasOpen && !isOpen && !isRotated) callback()
    wasOpen = isOpen
  })
}
