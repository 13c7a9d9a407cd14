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
  let last = { top: 0, height: 0 }

  function update() {
    const element = scroller.value
    const list = virtualizer.value
    if (!element?.clientHeight || !list) return
    // On iPhones, the virtual list puts off corrections of the offset while one scrolls, and moves its rows instead.
    const firstRowOffset = list.getItemOffset(0)
    const height = element.scrollHeight + firstRowOffset
    const furthest = element.scrollHeight - element.clientHeight
    const end = furthest + Math.min(firstRowOffset, 0)
    const top = Math.min(element.scrollTop, furthest) // it is more while the reader pulls beyond the end
    const below = end - top
    if (below <= SLACK) sticks = true
    // When the height changes too, it is the virtual list that has corrected the offset, not the reader.
    else if (top < last.top && height === last.height) sticks = false
    if (sticks && Math.abs(below) > SLACK) list.scrollTo(end)
    last = { top: element.scrollTop, height }
    isAway.value = !sticks && below > element.clientHeight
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
