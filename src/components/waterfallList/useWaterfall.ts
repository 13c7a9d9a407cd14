import { rpxToPx } from '@shell/device'
import { useElementSize, useEventListener } from '@vueuse/core'
import { computed, onMounted, onScopeDispose, ref, shallowReactive, watch, type Ref } from 'vue'
import type { PostRecord } from '@/api/post'
import { whenIdle } from '@/utils/platform/whenIdle'
import { useHeightAbove } from '../pagedList/place'
import { cardRuler } from './cardHeight'
import { cardKey } from './cardKey'
import { columnWidth, placer, type WaterfallLayout } from './placement'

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
  const heightOf = computed(() => cardRuler(columnWidth(list), unit.value, list.isFollowTab))
  // The true heights of cards that are not as computed: the browser may wrap a text elsewhere, or the user enlarges all
  // texts. By key, because a refresh replaces the posts, but keeps the rendered cards.
  const corrections = shallowReactive(new Map<string, { computed: number; height: number }>())
  function heightInPx(post: PostRecord) {
    const height = heightOf.value(post) * unit.value
    const known = corrections.get(cardKey(post))
    return known?.computed === height ? known.height : height
  }
  const columnOf = new WeakMap<PostRecord, number>()
  const layout = computed(() => {
    const columns = placer(list, unit.value)
    const cards = list.data.map(post => {
      const height = heightInPx(post)
      const place = columns.place({ height, column: columnOf.get(post) })
      columnOf.set(post, place.column)
      return { post, ...place, bottom: place.top + height }
    })
    return { cards, height: Math.max(...columns.ends) }
  })

  /** Takes the height of a rendered card. */
  function correct(post: PostRecord, height: number) {
    if (Math.abs(height - heightInPx(post)) > 1)
      corrections.set(cardKey(post), { computed: heightOf.value(post) * unit.value, height })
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
      cards.findIndex(card => card.bottom > top - screen.value * BEHIND),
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

  watch(layout, (now, before) => {
    // A refreshed list starts again with what is in view.
    if (!now.cards.some(({ post }) => before.cards.some(old => old.post === post))) end.value = 0
    updateRange()
  })
  // Keeps the visible cards at their scroll position.
  watch(
    layout,
    (now, before) => {
      const from = list.scroller.scrollTop - above.value
      if (from <= 0) return
      const tops = new Map(now.cards.map(({ post, top }) => [cardKey(post), top]))
      const anchor = before.cards.find(({ post, top }) => top >= from && tops.has(cardKey(post)))
      const moved = anchor ? tops.get(cardKey(anchor.post))! - anchor.top : 0
      if (moved) list.scroller.scrollTop += moved
    },
    { flush: 'post' },
  )
  watch([above, screen], updateRange)
  onMounted(updateRange)
  useEventListener(() => list.scroller, 'scroll', updateRange, { passive: true })

  return {
    cards: computed(() => layout.value.cards.slice(start.value, end.value)),
    height: computed(() => layout.value.height),
    correct,
  }
}
