import { getCurrentInstance, nextTick, onScopeDispose, ref, shallowRef, toRaw, type Ref } from 'vue'
import { latest } from '@/utils/network/latest'

/** One page of rows, from the server or built by the page. */
export interface PageAnswer<Row> {
  data?: Row[] | null
  pageSize?: number
  total?: number
}

/** The first page of an empty list, the first page again, or the next page. */
export type Asked = 'first' | 'refresh' | 'more'

interface Source<Row, Answer extends PageAnswer<Row>> {
  ask: (page: number) => Promise<Answer>
  /** The requested page size, for responses without `pageSize`. With neither, only an empty page ends the list. */
  size?: () => number | undefined
  /** Another end condition, besides an empty or short page. */
  isLast?: (answer: Answer, received: number) => boolean
  /** Identifies rows, to skip duplicates. */
  keyOf?: (row: Row) => string
  loaded?: (answer: Answer) => void
  failed?: (error: unknown) => void
}

/** The state of a paged list, independent of rendering. One request at a time: a newer one replaces the older. */
export function usePagedRows<Row, Answer extends PageAnswer<Row>>(
  rows: Ref<Row[]>,
  { ask, size, isLast, keyOf, loaded, failed }: Source<Row, Answer>,
) {
  const asking = ref<Asked>()
  const failure = shallowRef<{ asked: Asked; error: unknown }>()
  /** Number of the last page loaded. */
  const page = ref(0)
  const finished = ref(false)

  let received = 0
  let attempt = 0
  let end: (next?: Promise<void>) => void = () => {}
  const call = latest(ask)
  const component = getCurrentInstance()

  function accept(asked: Asked, answer: Answer) {
    let fresh = answer.data ?? []
    if (!Array.isArray(fresh)) throw new TypeError('a page of rows that is not an array')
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
      // Filters changed in the same tick arrive as props with the next render. A list that is still mounting has them
      // already.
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

  /** Settles when the list is idle: a replaced request's promise follows its replacement. */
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

  // Settle pending promises on unmount.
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

    /** Loads the next page, unless one is loading, the list has ended, or a failed page awaits `retry`. */
    async next() {
      if (asking.value || finished.value || (failure.value && failure.value.asked !== 'refresh')) return
      await load(page.value ? 'more' : 'first')
    },
    /** Loads page 1 again, keeping the rows until the response arrives. */
    refresh: () => load(page.value ? 'refresh' : 'first'),
    /** For a changed query: clears the rows at once. */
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
