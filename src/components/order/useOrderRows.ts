import { ref, type Ref } from 'vue'
import { quietly } from '@/utils/network/http'
import { processError } from '@/utils/network/processError'
import { sameId } from '@/utils/sameId'
import { markRead } from '@/utils/time/readTime'

/** The rows of an order list, for `v-model:rows` of a `PagedList`, and changes to one of them. */
export function useOrderRows<Row extends object>(idOf: (row: Row) => string) {
  const rows = ref([]) as Ref<Row[]>
  const indexOf = (id: string) => rows.value.findIndex(row => sameId(idOf(row), id))
  const newest = new Map<string, unknown>()

  /** Replaces a row in its place. A failure, or a response without `data`, leaves it as it is. */
  async function update(id: string, fetch: () => Promise<{ data?: Row | null }>) {
    if (indexOf(id) < 0) return
    const request = fetch()
    newest.set(id, request)
    try {
      const { data } = markRead(await request)
      const index = indexOf(id)
      if (data && index >= 0 && newest.get(id) === request) rows.value[index] = data
    } catch (error) {
      processError(error)
    }
  }

  /** Puts orders that have just come in on top. The other pages of the list stay as they are. */
  async function addNew(firstPage: () => Promise<{ data?: Row[] | null }>): Promise<void> {
    const shown = rows.value
    // Nobody waits for them: the next pull brings them too.
    const response = await quietly(firstPage).catch(() => undefined)
    if (rows.value !== shown) return addNew(firstPage) // a search may have changed what belongs here
    const newest = response?.data ?? []
    const known = newest.findIndex(row => indexOf(idOf(row)) >= 0)
    rows.value.unshift(...newest.slice(0, known < 0 ? undefined : known))
  }

  function remove(id: string) {
    rows.value = rows.value.filter(row => !sameId(idOf(row), id))
  }

  return { rows, has: (id: string) => indexOf(id) >= 0, update, addNew, remove }
}
