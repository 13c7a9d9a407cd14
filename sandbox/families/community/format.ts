import { DAY, MINUTE } from '../../clock'
import { formatDateTime } from '../../dates'

/** "06-12 21:30". */
export const dayAndTime = (at: number) => formatDateTime(at).slice(5, 16)

export function howLongAgo(at: number, now: number): string {
  const minutes = Math.floor((now - at) / MINUTE)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  if (minutes < 24 * 60) return `${Math.floor(minutes / 60)}小时前`
  return new Date(at).getFullYear() === new Date(now).getFullYear()
    ? dayAndTime(at)
    : `${new Date(at).getFullYear()}-${dayAndTime(at).slice(0, 5)}`
}

/** "06.12-06.25", in days from `start`. */
export function period(from: number, days: number, start: number): string {
  const day = (offset: number) =>
    dayAndTime(start + offset * DAY)
      .slice(0, 5)
      .replace('-', '.')
  return `${day(from)}-${day(from + days)}`
}

/** 12850 -> "1.2万". */
export const shortCount = (count: number) => (count < 10_000 ? String(count) : `${Math.floor(count / 1000) / 10}万`)
