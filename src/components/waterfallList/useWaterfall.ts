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
const STEP = 100 // px of scrolling between two looks at what is near
/** What changes a card's height while it is in the list, beside a logout. */
const changes = ['update_post_follow', 'update_post_adopt_comment'] as const

interface PlacedCard {
  post: PostRecord
  place: Place & { height: number }
}
/** A card to be drawn: whole when it is near the view, else without what doesn't count for its height. */
type DrawnCard = Partial<PlacedCard> & { post: PostRecord; isNear: boolean }

/** Cards in columns, of which only those near the view are drawn. New ones are drawn once without a place, to learn their heights. */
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

  const { unit, measured, learn, heightOf } = useCardHeights(root, {
    // The nearer the end of what stands, the more at once.
    wanted: () =>
      Math.min(...columns.ends) < list.scroller.scrollTop - above.value + list.scroller.clientHeight * 1.5 ? 4 : 1,
    learned: hasChanged => (hasChanged ? placeAll() : placeMore()),
  })

  const cards = computed<DrawnCard[]>(() => {
    const from = top.value - above.value
    const screen = list.scroller.clientHeight
    const drawn: DrawnCard[] = []
    for (const { post, place } of placed.value) {
      // One that was just measured stays: it will be read soon.
      if (place.top < from + screen * AHEAD && place.top + place.height > from - screen)
        drawn.push({ post, place, isNear: place.top < from + screen * 2 })
    }
    return [
      ...drawn,
      ...measured.value.filter(post => drawn.every(card => card.post !== post)).map(post => ({ post, isNear: false })),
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
    // The others have their room already, or the end of the list would seem to be in view.
    const end = Math.max(...columns.ends)
    height.value = end && (end / placed.value.length) * list.data.length
  }
  /** Places all cards anew. Whatever changes above the view, what is being read stays where it is. */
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
      learn(posts)
    },
  )
  const lookAgain = () => void nextTick(() => learn(list.data))
  const look = () => {
    if (Math.abs(list.scroller.scrollTop - top.value) >= STEP) top.value = list.scroller.scrollTop
  }
  for (const change of changes) useBusEvent(change, lookAgain)
  watch(() => currentUser.value?.gamerId, lookAgain)
  onMounted(() => {
    look()
    learn(list.data)
  })
  useEventListener(() => list.scroller, 'scroll', look, { passive: true })

  return { cards, height }
}
