import { reactive } from 'vue'
import { http } from '@/utils/network/http'
import { processError } from '@/utils/network/processError'

/** Something to choose from. A list that didn't come can be asked for again. */
export interface List<Row> {
  rows: Row[]
  state: 'loading' | 'shown' | 'failed'
  load: () => Promise<void>
}

export function useList<Row>(path: string): List<Row> {
  const list: List<Row> = reactive({
    rows: [],
    state: 'loading',
    async load() {
      list.state = 'loading'
      try {
        list.rows = (await http.get<Row[]>(path, undefined, { showToast: false })).data ?? []
        list.state = 'shown'
      } catch (error) {
        list.state = 'failed'
        processError(error)
      }
    },
  })
  void list.load()
  return list
}
