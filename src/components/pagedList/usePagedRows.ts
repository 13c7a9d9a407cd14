import { getCurrentInstance, nextTick, onScopeDispose, ref, shallowRef, toRaw, type Ref } from 'vue'
import { quietly } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'

/** One page of rows, from the server or built by the page. */
export interface PageResponse<Row> {
  data?: Row[] | null
  pageSize?: number
  total?: number
}

/** The first page of an empty list, the first page again, or the next page. */
type LoadKind = 'first' | 'refresh' | 'more'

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

  let received = 0
  let attempt = 0
  let end: (next?: Promise<void>) => void = () => {}
  const call = latest((page: number) => quietly(() => fetchPage(page)))
  const component = getCurrentInstance()

  function accept(kind: LoadKind, response: Result) {
    let fresh = response.data ?? []
    if (!Array.isArray(fresh)) throw new TypeError('a page of rows that is not an array')
    const full = response.pageSize ?? size?.() ?? 0
    received = (kind === 'more' ? received : 0) + fresh.length
    const isShort = response.total === undefined ? fresh.length < full : received >= response.total
    finished.value = !fresh.length || isShort || Boolean(isLast?.(response))
    page.value = kind === 'more' ? page.value + 1 : 1
    if (kind === 'more') {
      const before = toRaw(rows.value)
      if (keyOf) {
        const known = new Set(before.map(keyOf))
        fresh = fresh.filter(row => !known.has(keyOf(row)))
      }
      fresh = [...before, ...fresh]
    }
    rows.value = fresh
  }

  async function take(kind: LoadKind) {
    const mine = attempt
    loading.value = kind
    failure.value = undefined
    let response: Result
    try {
      // Filters changed in the same tick arrive as props with the next render. A list that is still mounting has them
      // already.
      if (!component || component.isMounted) await nextTick()
      if (mine !== attempt) return
      response = await call(kind === 'more' ? page.value + 1 : 1)
      if (mine !== attempt) return
      accept(kind, response)
    } catch (error) {
      if (mine !== attempt) return
      loading.value = undefined
      failure.value = { kind, error }
      failed?.(error)
      return
    }
    loading.value = undefined
    loaded?.(response)
  }

  function drop() {
    attempt++
    call.drop()
    loading.value = undefined
  }

  /** Settles when the list is idle: a replaced request's promise follows its replacement. */
  function load(kind: LoadKind): Promise<void> {
    drop()
    const replaced = end
    const over = new Promise<void>(resolve => {
      end = resolve
      void take(kind).then(resolve)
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
    /** Loads page 1 again, keeping the rows until the response arrives. */
    refresh: () => load(page.value ? 'refresh' : 'first'),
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
