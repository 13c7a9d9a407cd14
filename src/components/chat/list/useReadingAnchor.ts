import { useMutationObserver } from '@vueuse/core'
import type { Ref } from 'vue'

/**
 * The virtual list makes up for rows that change their height off screen, but not for visible ones. Returns a function
 * that keeps the row in the middle of the view in place through the next frame.
 */
export function useReadingAnchor(scroller: Readonly<Ref<HTMLElement | null>>, sticksToEnd: () => boolean) {
  let anchor: { row: Element; top: number } | undefined

  function findAnchor() {
    if (!scroller.value || sticksToEnd()) return undefined
    const { top, height } = scroller.value.getBoundingClientRect()
    const rows = [...scroller.value.querySelectorAll('.message-li')]
    const row = rows.findLast(one => one.getBoundingClientRect().top <= top + height / 2)
    return row && { row, top: row.getBoundingClientRect().top }
  }

  function restore() {
    if (!anchor?.row.isConnected || !scroller.value) return
    const drift = anchor.row.getBoundingClientRect().top - anchor.top
    if (Math.abs(drift) > 0.5) scroller.value.scrollTop += drift
  }
  useMutationObserver(scroller, restore, { subtree: true, attributeFilter: ['style'] })

  // A frame callback runs after the reader's scrolling, and before the rows are measured and moved.
  return () =>
    void requestAnimationFrame(() => {
      anchor = findAnchor()
      setTimeout(() => (anchor = undefined))
    })
}
