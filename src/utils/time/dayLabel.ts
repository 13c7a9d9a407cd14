import { readDate } from '../format'
import { twoDigits } from '../text'
import { today } from './today'

/**
 * When something happened, for a list of messages: "09:05" today, then "昨天", "星期三" and "2025-03-01". `time` is a
 * date text or milliseconds. A time exactly at midnight belongs to the day before; no time has no label.
 */
export function dayLabel(time: string | number | null | undefined, now = today()): string {
  const date = typeof time === 'string' ? readDate(time) : new Date(time || NaN)
  if (Number.isNaN(date.getTime())) return ''
  const midnight = (daysAgo: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() - daysAgo)

  if (date > midnight(0)) return `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`
  if (date > midnight(1)) return '昨天'
  if (date > midnight(6)) return `星期${'日一二三四五六'[date.getDay()]}`
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`
}
