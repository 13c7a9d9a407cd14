import { reactive } from 'vue'
import { http } from '@/utils/http'
import { processError } from '@/utils/processError'

/** Something to choose from. A list that didn't come can be asked for again. */
export interface List<Row> { rows: Row[]; failed: boolean; load: () => Promise<void> }

export function useList<Row>(path: string): List<Row> {
  const list: List<Row> = reactive({
    rows: [],
    failed: false,
    async load() {
      list.failed = false
      try { list.rows = (await http.get<Row[]>(path, undefined, { showToast: false })).data ?? [] } catch (error) {
        list.failed = true
        processError(error)
      }
    },
  })
  void list.load()
  return list
}
