import { rpxToPx } from '@shell/device'
import { useElementSize, useEventListener } from '@vueuse/core'
import { computed, onMounted, onScopeDispose, ref, shallowReactive, toRaw, watch, type Ref } from 'vue'
import type { PostRecord } from '@/api/post'
import { whenIdle } from '@/utils/platform/whenIdle'
import { ownKey } from '../pagedList/ownKey'
import { useHeightAbove } from '../pagedList/place'
import { cardKey } from './cardKey'
import { columnWidth, estimatedHeight, placer, type WaterfallLayout } from './placement'

const BEHIND = 1 // screens
const AHEAD = 2 // screens
/** ms until the next card ahead is rendered, however busy the browser is. */
const MAX_WAIT = 200

/** A virtual masonry layout. Cards in view are rendered at once, those below them one by one when the browser is idle. */
export function useWaterfall(
  list: Readonly<WaterfallLayout & { data: PostRecord[]; scroller: HTMLElement; isFollowTab?: boolean }>,
  root: Readonly<Ref<HTMLElement | null>>,
) {
  const unit = ref(rpxToPx(1))
  useEventListener('resize', () => {
    unit.value = rpxToPx(1)
  })
  const estimate = (post: PostRecord) => estimatedHeight(post, columnWidth(list), list.isFollowTab)
  // How much higher than estimated the cards turned out to be, in layout units, and at which `unit`: at another width, a
  // text may need another line. By key, because a refresh replaces the posts, but keeps the rendered cards.
  const corrections = shallowReactive(new Map<string, { by: number; unit: number }>())
  const columnOf = new WeakMap<PostRecord, number>()
  let listHeight = 0
  const layout = computed(() => {
    const columns = placer(list, unit.value)
    let isSettled = true
    const cards = list.data.map(post => {
      const correction = corrections.get(cardKey(post))
      const isMeasured = !!correction
      const height = (estimate(post) + (correction?.by ?? 0)) * unit.value
      const place = columns.place({ height, column: columnOf.get(post) })
      // A card keeps its column once all heights up to its own are known.
      isSettled &&= isMeasured
      if (isSettled) columnOf.set(post, place.column)
      const key = post.postId || ownKey(toRaw(post))
      const isCurrent = correction?.unit === unit.value
      return { key, post, ...place, bottom: place.top + height, isMeasured, isCurrent }
    })
    // Each change of the list's height makes the browser lay out the whole page, so small ones wait for the last card.
    const bottom = Math.max(...columns.ends)
    if (isSettled || Math.abs(bottom - listHeight) > 200) listHeight = bottom
    return { cards, height: listHeight }
  })

  /** Takes the height of a rendered card. */
  function setHeight(post: PostRecord, height: number) {
    const by = height / unit.value - estimate(post)
    const known = corrections.get(cardKey(post))
    if (known?.unit !== unit.value || Math.abs(by - known.by) * unit.value > 1)
      corrections.set(cardKey(post), { by, unit: unit.value })
  }

  const above = useHeightAbove(root, list.scroller)
  const { height: screen } = useElementSize(() => list.scroller)
  // Which cards are rendered.
  const start = ref(0)
  const end = ref(0)
  let isWaiting = false
  let isOver = false
  onScopeDispose(() => {
    isOver = true
  })

  function updateRange() {
    const { cards } = layout.value
    const top = list.scroller.scrollTop - above.value
    const endAt = (bottom: number) => cards.findLastIndex(card => card.top < bottom) + 1
    const near = endAt(top + screen.value * (1 + AHEAD))
    start.value = Math.max(
      0,
      // Also those that a fast reader has skipped, or that have another width now: measured later, they would move the
      // cards in view.
      cards.findIndex(card => !card.isCurrent || card.bottom > top - screen.value * BEHIND),
    )
    end.value = Math.min(near, Math.max(end.value, endAt(top + screen.value)))
    if (end.value === near || isWaiting) return
    isWaiting = true
    whenIdle(() => {
      if (isOver) return
      isWaiting = false
      end.value++
      updateRange()
    }, MAX_WAIT)
  }

  /** From before the new layout is rendered: if the list gets shorter, the browser may scroll back. */
  let scrollTop = 0
  watch(layout, (now, before) => {
    scrollTop = list.scroller.scrollTop
    // A refreshed list starts again with what is in view.
    if (!now.cards.some(({ post }) => before.cards.some(old => old.post === post))) end.value = 0
    updateRange()
  })
  // Keeps the visible cards at their scroll position.
  watch(
    layout,
    (now, before) => {
      const from = scrollTop - above.value
      if (from <= 0) return
      const tops = new Map(now.cards.map(({ key, top }) => [key, top]))
      const anchor = before.cards.find(({ key, top, isMeasured }) => isMeasured && top >= from && tops.has(key))
      const moved = anchor ? tops.get(anchor.key)! - anchor.top : 0
      if (moved) list.scroller.scrollTop = scrollTop + moved
    },
    { flush: 'post' },
  )
  watch([above, screen], updateRange)
  onMounted(updateRange)
  useEventListener(() => list.scroller, 'scroll', updateRange, { passive: true })

  return {
    cards: computed(() => layout.value.cards.slice(start.value, end.value)),
    height: computed(() => layout.value.height),
    setHeight,
  }
}
