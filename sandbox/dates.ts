import { Refusal } from './reply'

const two = (n: number) => String(n).padStart(2, '0')

/** "2025-03-09 21:30:05", in the server's time zone. */
export function formatDateTime(time: number): string {
  const date = new Date(time)
  const day = [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(two).join('-')
  return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':')}`
}

export const formatIfSet = (time?: number) => (time === undefined ? undefined : formatDateTime(time))

/** "2025-03-09". */
export const formatDate = (time: number) => formatDateTime(time).slice(0, 10)

/** "2025-03". */
export const formatMonth = (time: number) => formatDateTime(time).slice(0, 7)

/** Reads "2025-3-9 21:30:00", with or without leading zeros; undefined if there is no such time. */
export function parseDateTime(text: string): number | undefined {
  const padded = text.replace(/\b\d\b/g, '0$&')
  const time = new Date(padded.replace(' ', 'T')).getTime()
  return formatDateTime(time) === padded && !Number.isNaN(time) ? time : undefined
}

/** A request's day, "2025-3-9", as "2025-03-09". Empty if there is none; refuses whatever is no date. */
export function readDay(text: string): string {
  if (!text) return ''
  const time = parseDateTime(`${text} 00:00:00`)
  if (time === undefined) throw new Refusal('param.error', '日期不正确')
  return formatDate(time)
}
