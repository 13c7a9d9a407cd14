import { computed, nextTick, onMounted, onScopeDispose, ref, shallowRef, toRaw, watch, type Ref } from 'vue'
import type { PostRecord } from '@/api/post'
import { bus } from '@/utils/bus'
import { whenIdle } from '@/utils/whenIdle'
import { useHeightAbove } from '../pagedList/place'
import { placer, type Place, type WaterfallLayout } from './placement'

interface PlacedCard { post: PostRecord; place: Place & { height: number } }
/** A card to be drawn: whole when it is near the view, else without what doesn't count for its height. */
type DrawnCard = Partial<PlacedCard> & { post: PostRecord; isNear: boolean }

interface Size { look: string; /** In layout units, so that it holds at any width. */ height: number; column?: number }

/** What a card's height depends on and can change while it is in the list. The events that tell of it stand below. */
const lookOf = ({ authorInfo, wendaStatus, wendaAdoptComment }: PostRecord) => `${authorInfo?.isFollow} ${wendaStatus} ${wendaAdoptComment?.content}`
const changes = ['update_post_follow', 'update_post_adopt_comment']
const STEP = 100               // px of scrolling between two looks at what is near
const AHEAD = 5                // screens

/**
 * Cards in columns, of which only those near the view are drawn. New ones are drawn once unseen, one by one while the phone has
 * time, to learn their heights. While the list is hidden nothing is measured; it goes on as soon as the list has a width again.
 */
export function useWaterfall(list: Readonly<WaterfallLayout & { data: PostRecord[]; scroller: HTMLElement }>, root: Readonly<Ref<HTMLElement | null>>) {
  const sizes = new WeakMap<PostRecord, Size>()
  const placed = shallowRef<PlacedCard[]>([])
  const height = ref(0)
  const above = useHeightAbove(root, list.scroller)
  const top = ref(0)
  /** px of one layout unit; 0 while the list is hidden. */
  const unit = ref(0)
  let columns = placer(list, 0)

  const measured = shallowRef<PostRecord[]>([])
  const cards = computed<DrawnCard[]>(() => {
    const from = top.value - above.value
    const screen = list.scroller.clientHeight
    const drawn: DrawnCard[] = []
    for (const { post, place } of placed.value) {
      // One that was just measured stays: it will be read soon.
      if (place.top < from + screen * AHEAD && place.top + place.height > from - screen) drawn.push({ post, place, isNear: place.top < from + screen * 2 })
    }
    return [...drawn, ...measured.value.filter(post => drawn.every(card => card.post !== post)).map(post => ({ post, isNear: false }))]
  })

  /** Places the cards that follow those in place, up to the first whose height is unknown. */
  function placeMore() {
    const more: typeof placed.value = []
    for (const post of list.data.slice(placed.value.length)) {
      const size = sizes.get(post)
      if (!size) break
      const place = columns.place({ height: size.height * unit.value, column: size.column })
      size.column = place.column
      more.push({ post, place: { ...place, height: size.height * unit.value } })
    }
    placed.value = [...placed.value, ...more]
    // The others have their room already, or the end of the list would seem to be in view.
    const end = Math.max(...columns.ends)
    height.value = end && end / placed.value.length * list.data.length
  }
  /** Places all cards anew. Whatever changes above the view, what is being read stays where it is. */
  function placeAll() {
    const from = list.scroller.scrollTop - above.value
    const read = from > 0 ? placed.value.filter(({ place }) => place.top >= from) : []
    columns = placer(list, unit.value)
    placed.value = []
    placeMore()
    const now = new Map(placed.value.map(({ post, place }) => [post, place.top]))
    const anchor = read.find(({ post }) => now.has(post))
    const moved = anchor ? now.get(anchor.post)! - anchor.place.top : 0
    if (moved) void nextTick(() => { list.scroller.scrollTop += moved })
  }

  let waiting: PostRecord[] = []
  let measuring = false
  async function measure() {
    // The nearer the end of what stands, the more at once.
    const isNear = Math.min(...columns.ends) < list.scroller.scrollTop - above.value + list.scroller.clientHeight * 1.5
    measured.value = unit.value ? waiting.splice(0, isNear ? 4 : 1) : []
    measuring = measured.value.length > 0
    if (!measuring) return
    await nextTick()
    if (!root.value?.clientWidth) {
      measuring = false
      unit.value = 0
      return
    }
    const drawn = new Map([...root.value.children].map(card => [(card as HTMLElement).dataset.postId, card as HTMLElement]))
    let hasChanged = false
    for (const post of measured.value) {
      const before = sizes.get(post)
      const height = (drawn.get(String(post.postId))?.offsetHeight ?? 0) / unit.value
      if (before && before.height !== height) hasChanged = true
      sizes.set(post, { ...before, look: lookOf(toRaw(post)), height })
    }
    measured.value = []
    if (hasChanged) placeAll()
    else placeMore()
    whenIdle(measure)
  }
  /** A refreshed list holds the same posts in new records: each takes over its post's height until it is measured itself. */
  function inherit() {
    const heights = new Map(placed.value.map(({ post }) => [post.postId, sizes.get(post)!.height]))
    for (const post of list.data) {
      const height = heights.get(post.postId)
      if (height && !sizes.has(post)) sizes.set(post, { look: '', height })
    }
  }
  function start() {
    const isSame = placed.value.every(({ post }, i) => post === list.data[i])
    if (!isSame) inherit()
    waiting = list.data.filter(post => sizes.get(post)?.look !== lookOf(toRaw(post)))
    // The others wait for a card of which nothing is known.
    waiting.sort((one, other) => Number(sizes.has(one)) - Number(sizes.has(other)))
    if (isSame) placeMore()
    else placeAll()
    if (!measuring) void measure()
  }
  watch(() => list.data, start)
  const startLater = () => void nextTick(start)
  for (const change of changes) bus.on(change, startLater)

  const measureWidth = () => {
    const now = (root.value?.clientWidth ?? 0) / 750
    if (!now || now === unit.value) return
    unit.value = now
    placeAll()
    start()
  }
  const width = new ResizeObserver(measureWidth)
  const look = () => { if (Math.abs(list.scroller.scrollTop - top.value) >= STEP) top.value = list.scroller.scrollTop }
  onMounted(() => {
    look()
    measureWidth()
    width.observe(root.value!)
    list.scroller.addEventListener('scroll', look, { passive: true })
  })
  onScopeDispose(() => {
    width.disconnect()
    list.scroller.removeEventListener('scroll', look)
    for (const change of changes) bus.off(change, startLater)
  })

  return { cards, height }
}
