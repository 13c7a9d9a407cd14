import type { Ref } from 'vue'

/**
 * The virtual list makes up for rows that change their height off screen, but not for visible ones. Returns a function
 * that keeps the row in the middle of the view in place through the next frame.
 */
export function useReadingAnchor(
  scroller: Readonly<Ref<HTMLElement | null>>,
  sticksToEnd: Readonly<Ref<boolean>>,
  hasMoved: () => void,
) {
  function holdPlace() {
    const list = scroller.value
    if (!list || sticksToEnd.value) return
    const { top, height } = list.getBoundingClientRect()
    const rows = [...list.querySelectorAll('.message-li')]
    const row = rows.findLast(one => one.getBoundingClientRect().top <= top + height / 2)
    if (!row) return
    const place = row.getBoundingClientRect().top
    const observer = new MutationObserver(() => {
      const drift = row.isConnected ? row.getBoundingClientRect().top - place : 0
      if (Math.abs(drift) <= 0.5) return
      list.scrollTop += drift
      hasMoved()
    })
    observer.observe(list, { subtree: true, attributeFilter: ['style'] })
    setTimeout(() => observer.disconnect())
  }

  // A frame callback runs after the reader's scrolling, and before the rows are measured and moved.
  return () => void requestAnimationFrame(holdPlace)
}
