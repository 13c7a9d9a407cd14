import { getCurrentInstance, nextTick, onScopeDispose, ref, shallowRef, toRaw, type Ref } from 'vue'
import { latest } from '@/utils/network/latest'

/** One page of rows, as the server answers it or a page's own function puts it together. */
export interface PageAnswer<Row> {
  data?: Row[] | null
  pageSize?: number
  total?: number
}

/** What is being asked: the first page of an emptied list, the first page anew, one more page. */
export type Asked = 'first' | 'refresh' | 'more'

interface Source<Row, Answer extends PageAnswer<Row>> {
  ask: (page: number) => Promise<Answer>
  /** The size that is asked for, when the answers don't tell their own. Unknown both: only an empty page ends the list. */
  size?: () => number | undefined
  /** What else ends the list, beside an empty page and a short one. */
  isLast?: (answer: Answer, received: number) => boolean
  /** Tells rows apart; one that is already there is not added again. */
  keyOf?: (row: Row) => string
  loaded?: (answer: Answer) => void
  failed?: (error: unknown) => void
}

/** The state of a paged list, whatever draws it. One request at a time: a newer one takes the older one's place. */
export function usePagedRows<Row, Answer extends PageAnswer<Row>>(
  rows: Ref<Row[]>,
  { ask, size, isLast, keyOf, loaded, failed }: Source<Row, Answer>,
) {
  const asking = ref<Asked>()
  const failure = shallowRef<{ asked: Asked; error: unknown }>()
  /** Number of the last page that came. */
  const page = ref(0)
  const finished = ref(false)

  let received = 0
  let attempt = 0
  let end: (next?: Promise<void>) => void = () => {}
  const call = latest(ask)
  const component = getCurrentInstance()

  function accept(asked: Asked, answer: Answer) {
    let fresh = answer.data ?? []
    if (!Array.isArray(fresh)) throw new TypeError('a page of rows that is no list')
    const full = answer.pageSize ?? size?.() ?? 0
    received = (asked === 'more' ? received : 0) + fresh.length
    finished.value = !fresh.length || fresh.length < full || Boolean(isLast?.(answer, received))
    page.value = asked === 'more' ? page.value + 1 : 1
    if (asked === 'more') {
      const before = toRaw(rows.value)
      if (keyOf) {
        const known = new Set(before.map(keyOf))
        fresh = fresh.filter(row => !known.has(keyOf(row)))
      }
      fresh = [...before, ...fresh]
    }
    rows.value = fresh
  }

  async function take(asked: Asked) {
    const mine = attempt
    asking.value = asked
    failure.value = undefined
    let answer: Answer
    try {
      // Filters that the page changed in the same breath reach the list with the next rendering. A list in the making has them.
      if (!component || component.isMounted) await nextTick()
      if (mine !== attempt) return
      answer = await call(asked === 'more' ? page.value + 1 : 1)
      if (mine !== attempt) return
      accept(asked, answer)
    } catch (error) {
      if (mine !== attempt) return
      asking.value = undefined
      failure.value = { asked, error }
      failed?.(error)
      return
    }
    asking.value = undefined
    loaded?.(answer)
  }

  function drop() {
    attempt++
    call.drop()
    asking.value = undefined
  }

  /** Settles when the list has come to rest: who waits for a replaced request waits for the one in its place. */
  function load(asked: Asked): Promise<void> {
    drop()
    const replaced = end
    const over = new Promise<void>(resolve => {
      end = resolve
      void take(asked).then(resolve)
    })
    replaced(over)
    return over
  }

  function empty() {
    rows.value = []
    page.value = 0
    finished.value = false
    failure.value = undefined
  }

  // Who waits for a list that has gone must not wait for ever.
  if (component)
    onScopeDispose(() => {
      drop()
      end()
    })

  return {
    asking,
    failure,
    page,
    finished,

    /** The next page, unless one is on its way, the last one is there, or a failed one waits for `retry`. */
    async next() {
      if (asking.value || finished.value || (failure.value && failure.value.asked !== 'refresh')) return
      await load(page.value ? 'more' : 'first')
    },
    /** The same question anew; the rows stay until the answer is there. */
    refresh: () => load(page.value ? 'refresh' : 'first'),
    /** Another question: the rows go at once. */
    reload() {
      empty()
      return load('first')
    },
    retry: () => load(failure.value?.asked ?? 'first'),
    /** No rows, no request. */
    clear() {
      drop()
      empty()
      end()
    },
  }
}
