import { shallowRef } from 'vue'
import type { ApiResult } from '@/api/common'
import { latest } from '@/utils/latest'
import { processError } from '@/utils/processError'

/**
 * What stands above a list and is asked for by itself: undefined until its first answer; what can't be had keeps what it showed.
 * `load` is for a list that is pulled. `fillGap` is for one that got rows: the line is there, and what failed before is asked for again.
 */
export function useListHead<Data>(ask: () => Promise<ApiResult<Data>>, none: Data) {
  const head = shallowRef<Data>()
  const call = latest(ask)
  let hasFailed = false

  async function load() {
    hasFailed = false
    try {
      head.value = (await call()).data || head.value
    } catch (error) {
      hasFailed = true
      processError(error)
    }
    head.value ??= none
  }
  void load()

  return { head, load, fillGap() { if (hasFailed) void load() } }
}
