import { useResizeObserver } from '@vueuse/core'
import { nextTick, onMounted, ref, shallowRef, toRaw, type Ref } from 'vue'
import type { PostRecord } from '@/api/post'
import { whenIdle } from '@/utils/platform/whenIdle'
import { cardKey } from './cardKey'

/** What a card's height depends on. */
function lookOf(post: PostRecord): string {
  const { title, summary, coverImg, authorInfo, wendaStatus, wendaAdoptComment, adInfo } = toRaw(post)
  return [
    title || summary,
    coverImg ?? adInfo?.img,
    authorInfo?.isFollow,
    wendaStatus,
    wendaAdoptComment?.content,
  ].join('\n')
}

interface Options {
  /** How many cards are wanted at once. */
  wanted: () => number
  /** Heights have become known, or have changed; at a new width all of them. */
  learned: (hasChanged: boolean) => void
}

/**
 * Learns how high cards are: those in `measured` have to be drawn, seen or unseen. It takes a few at a time, while the phone has
 * nothing better to do, and goes on with a hidden list as soon as it has a width again.
 */
export function useCardHeights(root: Readonly<Ref<HTMLElement | null>>, { wanted, learned }: Options) {
  // In layout units, so that they hold at any width; by post, so that they outlast a refresh.
  const known = new Map<string, { look: string; height: number }>()
  /** px of one layout unit; 0 while the list is hidden. */
  const unit = ref(0)
  const measured = shallowRef<PostRecord[]>([])
  let waiting: PostRecord[] = []
  let busy = false

  async function measure() {
    measured.value = unit.value ? waiting.splice(0, wanted()) : []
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
      known.set(id, { look: lookOf(post), height })
    }
    measured.value = []
    learned(hasChanged)
    whenIdle(measure)
  }
  /** Looks for cards that are new or have changed. */
  function learn(posts: PostRecord[]) {
    waiting = posts.filter(post => known.get(cardKey(post))?.look !== lookOf(post))
    if (!busy) void measure()
  }

  function measureWidth() {
    const now = (root.value?.clientWidth ?? 0) / 750
    if (!now || now === unit.value) return
    unit.value = now
    learned(true)
    if (!busy) void measure()
  }
  onMounted(measureWidth)
  useResizeObserver(root, measureWidth)

  return {
    unit,
    measured,
    learn,
    /** In px; undefined for a card that nobody has measured yet. */
    heightOf(post: PostRecord): number | undefined {
      const one = known.get(cardKey(post))
      return one && one.height * unit.value
    },
  }
}
