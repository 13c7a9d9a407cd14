import { onScopeDispose, shallowRef } from 'vue'
import type { ApiError, ApiResult } from '@/api/common'
import { latest } from '@/utils/network/latest'
import { processError } from '@/utils/network/processError'

/** What a dead line held back, wherever it stands. */
const missing = new Set<() => void>()
/** Some list got its rows: there is a line, and what was held back is asked for again. */
export const fillGaps = () => {
  for (const load of [...missing]) load()
}

/**
 * What stands above or beside a list and is asked for by itself: undefined until its first answer; what can't be had keeps
 * what it showed. `load` is for a list that is pulled.
 */
export function useListHead<Data>(ask: () => Promise<ApiResult<Data>>, none: Data) {
  const head = shallowRef<Data>()
  const call = latest(ask)

  async function load() {
    missing.delete(load)
    try {
      head.value = (await call()).data || head.value
    } catch (error) {
      if ((error as ApiError).code === 'device_no_network') missing.add(load)
      processError(error)
    }
    head.value ??= none
  }
  void load()
  onScopeDispose(() => missing.delete(load), true)

  return { head, load }
}
