import { computed, nextTick, onMounted, onScopeDispose, ref, shallowRef, watch, type Ref } from 'vue'
import type { PostRecord } from '@/api/post'
import { whenIdle } from '@/utils/whenIdle'
import { useHeightAbove } from '../pagedList/place'
import { place, type Place, type WaterfallLayout } from './placement'

const AT_ONCE = 4              // cards that are measured together: they must fit into one frame
const STEP = 100               // px of scrolling between two looks at what is near

interface Size { look: string; /** In layout units, so that it holds at any width. */ height: number; column?: number }

/** What a card's height depends on and can change while it is in the list. */
const lookOf = ({ authorInfo, wendaStatus, wendaAdoptComment }: PostRecord) => `${authorInfo?.isFollow} ${wendaStatus} ${wendaAdoptComment?.content}`

/**
 * Cards in columns, of which only those near the view are drawn. New ones are drawn once unseen, a few at a time, to learn their
 * heights. While the list is hidden nothing is measured; it goes on as soon as the list has a width again.
 */
export function useWaterfall(list: Readonly<WaterfallLayout & { data: PostRecord[]; scroller: HTMLElement }>, root: Readonly<Ref<HTMLElement | null>>) {
  const sizes = new WeakMap<PostRecord, Size>()
  const unseen = shallowRef<PostRecord[]>([])
  const places = shallowRef(new Map<PostRecord, Place & { height: number }>())
  const height = ref(0)
  /** px of one layout unit; 0 while the list is hidden. */
  const unit = ref(0)

  const above = useHeightAbove(root, list.scroller)
  const step = ref(0)
  const drawn = computed(() => {
    const top = step.value * STEP - above.value
    const screen = list.scroller.clientHeight
    const near = [...places.value].filter(([, one]) => one.top < top + screen * 2 && one.top + one.height > top - screen)
    return [...new Set([...near.map(([post]) => post), ...unseen.value])]
  })

  /** Whatever changes above the view, what is being read stays where it is. */
  async function holdView(before: typeof places.value) {
    const top = list.scroller.scrollTop - above.value
    if (top <= 0) return
    const read = [...before].find(([post, one]) => one.top >= top && places.value.has(post))
    const moved = read ? places.value.get(read[0])!.top - read[1].top : 0
    await nextTick()
    if (moved) list.scroller.scrollTop += moved
  }

  /** Places the cards up to the first whose height is still unknown. */
  function arrange() {
    const before = places.value
    const known: (Size & { post: PostRecord })[] = []
    for (const post of list.data) {
      const size = sizes.get(post)
      if (!size) break
      known.push({ ...size, height: size.height * unit.value, post })
    }
    const found = place(known, list, unit.value)
    places.value = new Map(found.places.map((one, i) => [known[i]!.post, { ...one, height: known[i]!.height }]))
    for (const [post, { column }] of places.value) sizes.get(post)!.column = column
    // The others have their room already, or the end of the list would seem to be in view.
    height.value = known.length && found.height / known.length * list.data.length
    void holdView(before)
  }

  let measuring = false
  async function measure() {
    unseen.value = unit.value ? list.data.filter(post => sizes.get(post)?.look !== lookOf(post)).slice(0, AT_ONCE) : []
    measuring = unseen.value.length > 0
    if (!measuring) return
    await nextTick()
    if (!root.value) return
    const cards = new Map([...root.value.children].map(card => [(card as HTMLElement).dataset.postId, card as HTMLElement]))
    for (const post of unseen.value) {
      sizes.set(post, { ...sizes.get(post), look: lookOf(post), height: (cards.get(String(post.postId))?.offsetHeight ?? 0) / unit.value })
    }
    unseen.value = []
    arrange()
    whenIdle(measure)
  }
  function start() {
    arrange()
    if (!measuring) void measure()
  }
  watch(() => list.data.map(lookOf), start)

  const measureWidth = () => {
    const now = (root.value?.clientWidth ?? 0) / 750
    if (!now || now === unit.value) return
    unit.value = now
    start()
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
    list.scroller.removeEventListener('scroll', look)
  })

  return { drawn, places, height }
}
