import { useEventListener } from '@vueuse/core'
import { onHide, onShow } from '@shell/pages'
import { whenIdle } from '@/utils/platform/whenIdle'

/**
 * A return to the page paints the blocks in view at once, and the others when there is time or the user scrolls.
 * With `content-visibility: auto` alone, those in view would be blank for a frame, and the next frame would paint
 * everything within one and a half screens of them.
 */
export function useVisibleBlocksFirst(scroller: () => HTMLElement | null | undefined) {
  const deferred = new Set<HTMLElement>()

  onHide(() => {
    for (const block of scroller()?.querySelectorAll<HTMLElement>('.home-block') ?? []) {
      const { top, bottom } = block.getBoundingClientRect()
      const isInView = top < innerHeight && bottom > 0
      block.style.contentVisibility = isInView ? 'visible' : 'hidden'
      if (!isInView) deferred.add(block)
    }
  })

  function release() {
    for (const block of deferred) block.style.contentVisibility = ''
    deferred.clear()
  }
  onShow(() => whenIdle(release))
  useEventListener(scroller, 'scroll', release, { passive: true })
}
