import { useResizeObserver } from '@vueuse/core'
import { nextTick, onMounted, ref, shallowRef, toRaw, type Ref } from 'vue'
import type { PostRecord } from '@/api/post'
import { whenIdle } from '@/utils/platform/whenIdle'
import { cardKey } from './cardKey'

/** What a card's height depends on. */
function layoutKeyOf(post: PostRecord): string {
  const { title, summary, coverImg, authorInfo, wendaStatus, wendaAdoptComment, adInfo } = toRaw(post)
  return [
    title || summary,
    coverImg ?? adInfo?.img,
    authorInfo?.isFollow,
    wendaStatus,
    wendaAdoptComment?.content,
  ].join('\n')
}

/** ms until the next cards are measured, however busy the browser is. */
const MAX_WAIT = 200

interface Options {
  /** How many cards to measure at once. */
  batchSize: () => number
  /** Called when heights are measured or have changed; a new width changes all. */
  onMeasured: (hasChanged: boolean) => void
}

/**
 * Measures card heights; the caller must render those in `measured`, visibly or not. Works in small batches when idle,
 * and resumes when a hidden list is shown again.
 */
export function useCardHeights(root: Readonly<Ref<HTMLElement | null>>, { batchSize, onMeasured }: Options) {
  // In layout units, so that they hold at any width; by post, so that they outlast a refresh.
  const known = new Map<string, { layoutKey: string; height: number }>()
  /** px of one layout unit; 0 while the list is hidden. */
  const unit = ref(0)
  const measured = shallowRef<PostRecord[]>([])
  let waiting: PostRecord[] = []
  let busy = false

  async function measure() {
    measured.value = unit.value ? waiting.splice(0, batchSize()) : []
    busy = measured.value.length > 0
    if (!busy) return
    await nextTick()
    if (!root.value?.clientWidth) {
      busy = false
      unit.value = 0
      return
    }
    const cards = new Map(
      [...root.value.children].map(card => [(card as HTMLElement).dataset.postId, card as HTMLElement]),
    )
    let hasChanged = false
    for (const post of measured.value) {
      const id = cardKey(post)
      const height = (cards.get(id)?.offsetHeight ?? 0) / unit.value
      const before = known.get(id)?.height
      if (before !== undefined && before !== height) hasChanged = true
      known.set(id, { layoutKey: layoutKeyOf(post), height })
    }
    measured.value = []
    onMeasured(hasChanged)
    whenIdle(measure, MAX_WAIT)
  }
  /** Looks for cards that are new or have changed. */
  function measureChanged(posts: PostRecord[]) {
    waiting = posts.filter(post => known.get(cardKey(post))?.layoutKey !== layoutKeyOf(post))
    if (!busy) void measure()
  }

  function measureWidth() {
    const now = (root.value?.clientWidth ?? 0) / 750
    if (!now || now === unit.value) return
    unit.value = now
    onMeasured(true)
    if (!busy) void measure()
  }
  onMounted(measureWidth)
  useResizeObserver(root, measureWidth)

  return {
    unit,
    measured,
    measureChanged,
    /** In px; undefined for a card that is not measured yet. */
    heightOf(post: PostRecord): number | undefined {
      const one = known.get(cardKey(post))
      return one && one.height * unit.value
    },
  }
}
