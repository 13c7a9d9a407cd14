import { toRaw } from 'vue'

const readTimes = new WeakMap<object, number>()

/** When a record came from the server: its "seconds left" count from then. The first call for a record fixes the time. */
export function readTime(record: object): number {
  const key = toRaw(record)
  const time = readTimes.get(key) ?? Date.now()
  readTimes.set(key, time)
  return time
}

/** For the rows of a virtual list, which may be rendered long after they came: `http.post(…).then(markRead)`. */
export function markRead<Response extends { data?: object | null }>(response: Response): Response {
  if (response.data) [response.data].flat().forEach(readTime)
  return response
}

/** For a record that was kept from an earlier response. */
export const restoreReadTime = (record: object, time: number) => void readTimes.set(toRaw(record), time)
