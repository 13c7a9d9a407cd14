import { getCurrentInstance, nextTick, onScopeDispose, ref, shallowRef, toRaw, type Ref } from 'vue'
import { markAsked } from '@/composables/useRowChanges'
import { quietly } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'
import { isFromOtherLogin } from '@/utils/network/readError'

/** One page of rows, from the server or built by the page. */
export interface PageResponse<Row> {
  data?: Row[] | null
  pageSize?: number
  total?: number
}

/** The first page of an empty list, the first page again, or the next page. */
type LoadKind = 'first' | 'refresh' | 'more'

interface Loaded<Row> {
  list: Row[]
  page: number
  received: number
  isFinished?: boolean
}

interface Source<Row, Result extends PageResponse<Row>> {
  fetchPage: (page: number) => Promise<Result>
  /** The requested page size, for responses with neither `total` nor `pageSize`. Without it, only an empty page ends the list. */
  size?: () => number | undefined
  /** Another end condition, besides an empty or short page. */
  isLast?: (response: Result) => boolean
  /** Identifies rows, to skip duplicates. */
  keyOf?: (row: Row) => string
  loaded?: (response: Result) => void
  failed?: (error: unknown) => void
}

/** The state of a paged list, independent of rendering. One request at a time: a newer one replaces the older. */
export function usePagedRows<Row, Result extends PageResponse<Row>>(
  rows: Ref<Row[]>,
  { fetchPage, size, isLast, keyOf, loaded, failed }: Source<Row, Result>,
) {
  const loading = ref<LoadKind>()
  const failure = shallowRef<{ kind: LoadKind; error: unknown }>()
  /** Number of the last page loaded. */
  const page = ref(0)
  const finished = ref(false)

  let received = 0 // rows, duplicates among them
  /** The refresh that failed last: it stays told, whatever pages follow, until all rows are read again. */
  let failedRefresh: typeof failure.value
  let attempt = 0
  let end: (next?: Promise<void>) => void = () => {}
  const call = latest((page: number) => quietly(() => fetchPage(page)))
  const component = getCurrentInstance()

  /** What is loaded, with one more page. */
  function add(loaded: Loaded<Row>, response: Result): Loaded<Row> {
    const data = response.data ?? []
    if (!Array.isArray(data)) throw new TypeError('a page of rows that is not an array')
    const received = loaded.received + data.length
    const full = response.pageSize ?? size?.() ?? 0
    const isShort = response.total === undefined ? data.length < full : received >= response.total
    const known = new Set(keyOf && loaded.list.map(keyOf))
    return {
      list: loaded.page ? [...loaded.list, ...data.filter(row => !(keyOf && known.has(keyOf(row))))] : data,
      page: loaded.page + 1,
      received,
      isFinished: !data.length || isShort || Boolean(isLast?.(response)),
    }
  }

  async function take(kind: LoadKind, depth: number) {
    const mine = attempt
    loading.value = kind
    failure.value = kind === 'more' ? failedRefresh : undefined
    const responses: Result[] = []
    const time = performance.now()
    try {
      // Filters changed in the same tick arrive as props with the next render. A list that is still mounting has them
      // already.
      if (!component || component.isMounted) await nextTick()
      if (mine !== attempt) return
      const first = kind === 'more' ? page.value + 1 : 1
      let next: Loaded<Row> | undefined
      do {
        const response = await call(first + responses.length)
        if (mine !== attempt) return
        // Read only now: rows may have been added, changed or removed meanwhile.
        next ??= { list: first > 1 ? toRaw(rows.value) : [], page: first - 1, received: first > 1 ? received : 0 }
        next = add(next, response)
        responses.push(response)
      } while (next.page < depth && !next.isFinished)
      markAsked(next.list, time)
      rows.value = next.list
      page.value = next.page
      received = next.received
      finished.value = !!next.isFinished
      if (kind !== 'more') failedRefresh = undefined
    } catch (error) {
      if (mine !== attempt) return
      if (isFromOtherLogin(error)) return take(kind, depth)
      loading.value = undefined
      failure.value = { kind, error }
      if (kind === 'refresh') failedRefresh = failure.value
      failed?.(error)
      return
    }
    loading.value = undefined
    for (const response of responses) loaded?.(response)
  }

  function drop() {
    attempt++
    call.drop()
    loading.value = undefined
  }

  /** Settles when the list is idle: a replaced request's promise follows its replacement. */
  function load(kind: LoadKind, depth = 1): Promise<void> {
    drop()
    const replaced = end
    const over = new Promise<void>(resolve => {
      end = resolve
      void take(kind, depth).then(resolve)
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
    loading,
    failure,
    page,
    finished,

    /** Loads the next page, unless one is loading, the list has ended, or a failed page awaits `retry`. */
    async next() {
      if (loading.value || finished.value || (failure.value && failure.value.kind !== 'refresh')) return
      await load(page.value ? 'more' : 'first')
    },
    /** Loads the first pages again, as many as `depth`, and keeps the rows until all have arrived. */
    refresh: (depth = 1) => load(page.value ? 'refresh' : 'first', depth),
    /** For a changed query: clears the rows at once. */
    reload() {
      empty()
      return load('first')
    },
    retry: () => load(failure.value?.kind ?? 'first'),
    /** No rows, no request. */
    clear() {
      drop()
      empty()
      end()
    },
  }
}
