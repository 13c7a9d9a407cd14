import { useEventListener, useMutationObserver, useResizeObserver } from '@vueuse/core'
import type { VirtualizerHandle } from 'virtua/vue'
import { computed, ref, watch, type Ref } from 'vue'

const SLACK = 4

/**
 * Keeps a virtual list at its measured end, whatever grows inside it or however the keyboard shrinks it, until the
 * reader scrolls up. Corrections are made before the next paint, through the list's own `scrollTo`: it takes a position
 * set on the scroller for the reader's scrolling.
 */
export function useStickToEnd(
  scroller: Readonly<Ref<HTMLElement | null>>,
  virtualizer: Readonly<Ref<VirtualizerHandle | null>>,
  /** The list stays where it is for now, and goes on to its end afterwards. */
  isHeld: () => boolean,
) {
  /** More than one further screen lies below the view. */
  const isAway = ref(false)
  const isAtEnd = ref(true)
  const sticks = ref(true)
  const sticksToEnd = computed(() => sticks.value && !isHeld())
  /** Where the list itself has left the scroller. Whatever moves it from there is the reader. */
  let left = 0

  function endOf(element: HTMLElement) {
    const furthest = element.scrollHeight - element.clientHeight
    // On iPhones, the virtual list puts off corrections of the offset while one scrolls, and moves its rows instead.
    return { furthest, end: furthest + Math.min(virtualizer.value?.getItemOffset(0) ?? 0, 0) }
  }

  /**
   * The list repeats a scroll for as long as it measures rows, so this is worked out anew each time: a reader who has
   * scrolled up meanwhile stays where they are.
   */
  const target = {
    valueOf() {
      const element = scroller.value!
      return sticks.value ? endOf(element).end : element.scrollTop
    },
  } as unknown as number

  function update(isScroll?: boolean) {
    const element = scroller.value
    if (!element?.clientHeight || !virtualizer.value) return
    const { furthest, end } = endOf(element)
    const top = Math.min(element.scrollTop, furthest) // it is more while the reader pulls beyond the end
    const below = end - top
    isAtEnd.value = below <= SLACK
    if (isAtEnd.value) sticks.value = true
    else if (isScroll && top < left) sticks.value = false
    if (sticksToEnd.value && Math.abs(below) > SLACK) virtualizer.value.scrollTo(target)
    left = element.scrollTop
    isAway.value = !sticksToEnd.value && below > element.clientHeight
  }

  // Capturing, to see the reader's move before the virtual list renders in response to it.
  useEventListener(scroller, 'scroll', () => update(true), { capture: true, passive: true })
  useResizeObserver(scroller, () => update())
  // The list moves the scroller only together with its rows.
  useMutationObserver(scroller, () => sticks.value && update(), {
    subtree: true,
    childList: true,
    attributeFilter: ['style'],
  })
  watch(isHeld, () => update(), { flush: 'post' })

  return {
    isAway,
    isAtEnd,
    sticksToEnd,
    scrollToEnd() {
      sticks.value = true
      if (isHeld()) virtualizer.value?.scrollTo(target)
      else update()
    },
    /** After moving the list by code, which is no scrolling of the reader. */
    hasMoved: () => update(),
    /** Before scrolling somewhere else by code. */
    release() {
      sticks.value = false
    },
  }
}
