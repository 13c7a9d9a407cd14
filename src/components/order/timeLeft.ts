import { toRaw } from 'vue'
import { twoDigits } from '@/utils/text'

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

const split = (total: number) => [Math.floor(total / 3600), Math.floor(total / 60) % 60, total % 60] as const

/** "25:01:01". Under an hour "01:05", or "00:01:05" with `alwaysHours`. */
export function clockText(total: number, alwaysHours = false): string {
  const [hours, ...rest] = split(total)
  return (hours || alwaysHours ? [hours, ...rest] : rest).map(twoDigits).join(':')
}

/** "1天5秒": the parts that are 0 are left out. */
export function durationText(total: number): string {
  const [hours, minutes, seconds] = split(total)
  return Object.entries({ 天: Math.floor(hours / 24), 小时: hours % 24, 分: minutes, 秒: seconds })
    .map(([unit, count]) => (count ? `${count}${unit}` : ''))
    .join('')
}
