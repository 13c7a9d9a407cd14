import { useEventListener } from '@vueuse/core'
import { computed, nextTick, onMounted, ref, shallowRef, watch, type Ref } from 'vue'
import type { PostRecord } from '@/api/post'
import { currentUser } from '@/mixins/basics'
import { useBusEvent } from '@/composables/useBusEvent'
import { useHeightAbove } from '../pagedList/place'
import { cardKey } from './cardKey'
import { placer, type Place, type WaterfallLayout } from './placement'
import { useCardHeights } from './useCardHeights'

const AHEAD = 5 // screens
const STEP = 100 // px of scrolling between updates of the visible range
/** What changes a card's height while it is in the list, beside a logout. */
const changes = ['update_post_follow', 'update_post_adopt_comment'] as const

interface PlacedCard {
  post: PostRecord
  place: Place & { height: number }
}
/** A card to render: in full near the viewport, else only what affects its height. */
type RenderedCard = Partial<PlacedCard> & { post: PostRecord; isNear: boolean }

/** A virtual masonry layout. New cards are rendered once, hidden, to measure them. */
export function useWaterfall(
  list: Readonly<WaterfallLayout & { data: PostRecord[]; scroller: HTMLElement }>,
  root: Readonly<Ref<HTMLElement | null>>,
) {
  const placed = shallowRef<PlacedCard[]>([])
  const height = ref(0)
  const above = useHeightAbove(root, list.scroller)
  const top = ref(0)
  const columnOf = new WeakMap<PostRecord, number>()
  let columns = placer(list, 0)

  const { unit, measured, measureChanged, heightOf } = useCardHeights(root, {
    // Bigger batches near the end of the placed cards.
    batchSize: () =>
      Math.min(...columns.ends) < list.scroller.scrollTop - above.value + list.scroller.clientHeight * 1.5 ? 2 : 1,
    onMeasured: hasChanged => (hasChanged ? placeAll() : placeMore()),
  })

  const cards = computed<RenderedCard[]>(() => {
    const from = top.value - above.value
    const screen = list.scroller.clientHeight
    const rendered: RenderedCard[] = []
    for (const { post, place } of placed.value) {
      // Cards just measured stay rendered, since they will be scrolled to soon.
      if (place.top < from + screen * AHEAD && place.top + place.height > from - screen)
        rendered.push({ post, place, isNear: place.top < from + screen * 2 })
    }
    return [
      ...rendered,
      ...measured.value
        .filter(post => rendered.every(card => card.post !== post))
        .map(post => ({ post, isNear: false })),
    ]
  })

  /** Places the cards that follow those in place, up to the first whose height is unknown. */
  function placeMore() {
    const more: PlacedCard[] = []
    for (const post of list.data.slice(placed.value.length)) {
      const tall = heightOf(post)
      if (tall === undefined) break
      const place = columns.place({ height: tall, column: columnOf.get(post) })
      columnOf.set(post, place.column)
      more.push({ post, place: { ...place, height: tall } })
    }
    placed.value = [...placed.value, ...more]
    // Reserve space for the unplaced cards, or the end of the list would seem to be in view.
    const end = Math.max(...columns.ends)
    height.value = end && (end / placed.value.length) * list.data.length
  }
  /** Places all cards again, keeping the visible ones at their scroll position. */
  function placeAll() {
    const from = list.scroller.scrollTop - above.value
    const read = from > 0 ? placed.value.filter(({ place }) => place.top >= from) : []
    columns = placer(list, unit.value)
    placed.value = []
    placeMore()
    const now = new Map(placed.value.map(({ post, place }) => [cardKey(post), place.top]))
    const anchor = read.find(({ post }) => now.has(cardKey(post)))
    const moved = anchor ? now.get(cardKey(anchor.post))! - anchor.place.top : 0
    if (moved)
      void nextTick(() => {
        list.scroller.scrollTop += moved
      })
  }

  watch(
    () => list.data,
    posts => {
      if (placed.value.every(({ post }, i) => post === posts[i])) placeMore()
      else placeAll()
      measureChanged(posts)
    },
  )
  const remeasure = () => void nextTick(() => measureChanged(list.data))
  const updateRange = () => {
    if (Math.abs(list.scroller.scrollTop - top.value) >= STEP) top.value = list.scroller.scrollTop
  }
  for (const change of changes) useBusEvent(change, remeasure)
  watch(() => currentUser.value?.gamerId, remeasure)
  onMounted(() => {
    updateRange()
    measureChanged(list.data)
  })
  useEventListener(() => list.scroller, 'scroll', updateRange, { passive: true })

  return { cards, height }
}
