import { computed, nextTick, onMounted, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import type { PostRecord } from '@/api/post'
import { useHeightAbove } from '../pagedList/place'
import { place, type Place, type WaterfallLayout } from './placement'

const AT_ONCE = 4              // cards that one frame can draw and measure
const STEP = 100               // px of scrolling between two looks at what is near

/** What a card's height depends on and can change while it is in the list. */
const lookOf = ({ authorInfo, wendaStatus, wendaAdoptComment }: PostRecord) => `${authorInfo?.isFollow} ${wendaStatus} ${wendaAdoptComment?.content}`

interface Size { look: string; /** In layout units, so that it holds at any width. */ height: number; column?: number }

/**
 * Cards in columns, of which only those near the view are drawn. New ones are drawn once unseen, a few in each frame, to learn
 * their heights. While the list is hidden nothing is measured; it goes on as soon as the list has a width again.
 */
export function useWaterfall(list: Readonly<WaterfallLayout & { data: PostRecord[]; scroller: HTMLElement }>, root: Readonly<Ref<HTMLElement | null>>) {
  const sizes = new WeakMap<PostRecord, Size>()
  const places = shallowRef(new Map<PostRecord, Place & { height: number }>())
  const height = ref(0)
  const unseen = shallowRef<PostRecord[]>([])
  const unit = ref(0)
  const above = useHeightAbove(root, list.scroller)
  const step = ref(0)
  let frame = 0

  const near = computed(() => {
    const from = step.value * STEP - above.value
    const screen = list.scroller.clientHeight
    return [...places.value].filter(([, { top, height: tall }]) => top < from + screen * 2 && top + tall > from - screen).map(([post]) => post)
  })
  const drawn = computed(() => [...new Set([...near.value, ...unseen.value])])

  /** Whatever changes above the view, what is being read stays where it is. */
  async function arrange() {
    const before = places.value
    const posts = list.data
    const known = posts.slice(0, posts.findIndex(post => !sizes.has(post)) >>> 0).map(post => sizes.get(post)!)
    const { places: now, height: end } = place(known.map(({ height: tall, column }) => ({ height: tall * unit.value, column })), list, unit.value)
    known.forEach((size, i) => { size.column = now[i]!.column })
    places.value = new Map(now.map((one, i) => [posts[i]!, { ...one, height: known[i]!.height * unit.value }]))
    // Those still to be measured have their room, or the end of the list would seem to be in view.
    height.value = end + (known.length ? end / known.length * (posts.length - known.length) : 0)

    const top = list.scroller.scrollTop - above.value
    if (top <= 0) return
    const read = [...before].find(([post, one]) => one.top >= top && places.value.has(post))
    const moved = read ? places.value.get(read[0])!.top - read[1].top : 0
    if (!moved) return
    await nextTick()
    list.scroller.scrollTop += moved
  }

  async function measure() {
    frame = 0
    unseen.value = unit.value ? list.data.filter(post => sizes.get(post)?.look !== lookOf(post)).slice(0, AT_ONCE) : []
    if (!unseen.value.length) return
    frame = -1
    await nextTick()
    if (!root.value) return
    const tall = new Map([...root.value.children].map(card => [(card as HTMLElement).dataset.postId, (card as HTMLElement).offsetHeight]))
    for (const post of unseen.value) sizes.set(post, { ...sizes.get(post), look: lookOf(post), height: (tall.get(String(post.postId)) ?? 0) / unit.value })
    unseen.value = []
    void arrange()
    frame = requestAnimationFrame(measure)
  }

  watch(() => list.data.map(lookOf), () => {
    void arrange()
    if (!frame) void measure()
  })

  function measureWidth() {
    const now = (root.value?.clientWidth ?? 0) / 750
    if (!now || now === unit.value) return
    unit.value = now
    void arrange()
    if (!frame) void measure()
  }
  const width = new ResizeObserver(measureWidth)
  const look = () => { step.value = Math.floor(list.scroller.scrollTop / STEP) }
  onMounted(() => {
    look()
    measureWidth()
    width.observe(root.value!)
    list.scroller.addEventListener('scroll', look, { passive: true })
  })
  onScopeDispose(() => {
    width.disconnect()
    cancelAnimationFrame(frame)
    list.scroller.removeEventListener('scroll', look)
  })

  return { drawn, places, height }
}
