import { useEventListener } from '@vueuse/core'
import type { ShallowRef } from 'vue'
import { isZoomed } from '@shell/device'

/**
 * The keyboard shrinks a sheet, and the browser doesn't know that a sticky footer then covers the focused field.
 * Scrolls it back into view. Give the fields a `scroll-margin-bottom` as high as the footer.
 */
export function useAboveKeyboard(fields: Readonly<ShallowRef<Element | Element[] | null>>) {
  useEventListener(window.visualViewport, 'resize', () => {
    if (isZoomed.value) return // two fingers choose what is seen
    const focused = [fields.value].flat().find(field => field?.matches(':focus-within'))
    focused?.scrollIntoView({ block: 'nearest' })
  })
}
