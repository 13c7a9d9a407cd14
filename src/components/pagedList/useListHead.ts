import { onScopeDispose, shallowRef } from 'vue'
import type { ApiError, ApiResult } from '@/api/common'
import { useResource } from '@/composables/useResource'

/** What a dead line held back, wherever it stands. */
const missing = new Set<() => void>()
/** Some list got its rows: there is a line, and what was held back is asked for again. */
export const fillGaps = () => {
  for (const load of [...missing]) load()
}

/** Once opened, a gap calls `fill` when the next list has loaded. */
export function useGap(fill: () => void) {
  const close = () => missing.delete(fillOnce)
  function fillOnce() {
    close()
    fill()
  }
  onScopeDispose(close, true)
  return { open: () => missing.add(fillOnce), close }
}

/**
 * What stands above or beside a list and is asked for by itself: undefined until its first answer; what can't be had keeps
 * what it showed. `load` is for a list that is pulled.
 */
export function useListHead<Data>(ask: () => Promise<ApiResult<Data>>, none: Data) {
  const head = shallowRef<Data>()
  const gap = useGap(load)
  const resource = useResource(ask, {
    onLoaded(data) {
      head.value = data || (head.value ?? none)
    },
    onError(error) {
      head.value ??= none
      if ((error as ApiError).code === 'device_no_network') gap.open()
    },
  })

  function load() {
    gap.close()
    return resource.refresh()
  }

  return { head, load }
}
