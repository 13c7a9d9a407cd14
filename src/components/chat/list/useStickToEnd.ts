import { useEventListener, useMutationObserver, useResizeObserver } from '@vueuse/core'
import type { VirtualizerHandle } from 'virtua/vue'
import { ref, type Ref } from 'vue'

const SLACK = 4

/**
 * Keeps a virtual list at its measured end, whatever grows inside it or however the keyboard shrinks it, until the
 * reader scrolls up. Corrections are made before the next paint, through the list's own `scrollTo`: it takes a position
 * set on the scroller for the reader's scrolling.
 */
export function useStickToEnd(
  scroller: Readonly<Ref<HTMLElement | null>>,
  virtualizer: Readonly<Ref<VirtualizerHandle | null>>,
) {
  /** More than one further screen lies below the view. */
  const isAway = ref(false)
  let sticks = true
  let last = { top: 0, end: 0 }

  function update() {
    const element = scroller.value
    const list = virtualizer.value
    if (!element?.clientHeight || !list) return
    const { scrollTop, scrollHeight, clientHeight } = element
    // On iPhones, the virtual list moves its rows up and puts off the correction of the offset while one scrolls.
    const end = scrollHeight - clientHeight + list.getItemOffset(0)
    const below = end - scrollTop
    if (below <= SLACK) sticks = true
    // When the end moves too, it is the virtual list that has corrected the offset, not the reader.
    else if (scrollTop < last.top && end === last.end) sticks = false
    if (sticks && Math.abs(below) > SLACK) list.scrollTo(end)
    last = { top: element.scrollTop, end }
    isAway.value = !sticks && below > clientHeight
  }

  // Capturing, to see the reader's move before the virtual list renders in response to it.
  useEventListener(scroller, 'scroll', update, { capture: true, passive: true })
  useResizeObserver(scroller, update)
  useMutationObserver(scroller, () => sticks && update(), {
    subtree: true,
    childList: true,
    attributeFilter: ['style'],
  })

  return {
    isAway,
    sticksToEnd: () => sticks,
    scrollToEnd() {
      sticks = true
      last.top = 0
      update()
    },
    /** Before scrolling somewhere else by code. */
    release() {
      sticks = false
    },
  }
}
