import { daysIn } from '@/components/profile/choices'
import { twoDigits } from '@/utils/text'

/** Year, month, day, hour and minute. */
export type Position = number[]

const wheel = (first: number, length: number, unit: string) =>
  Array.from({ length }, (_, i) => ({ value: first + i, text: twoDigits(first + i) + unit }))

export const wheelsAt = ([year = 0, month = 1]: Position) => [
  wheel(new Date().getFullYear() - 1, 4, '年'),
  wheel(1, 12, '月'),
  wheel(1, daysIn(year, month), '日'),
  wheel(0, 24, '时'),
  wheel(0, 60, '分'),
]

export const positionOf = (date: Date): Position => [
  date.getFullYear(),
  date.getMonth() + 1,
  date.getDate(),
  date.getHours(),
  date.getMinutes(),
]

/** Moves a day that the month doesn't have to its last one. */
export const withinMonth = ([year = 0, month = 1, day = 1, ...time]: Position): Position => [
  year,
  month,
  Math.min(day, daysIn(year, month)),
  ...time,
]

/** "2025-03-09 08:05:00" */
export function dateTimeText(position: Position) {
  const [year, month, day, hour, minute] = withinMonth(position).map(twoDigits)
  return `${year}-${month}-${day} ${hour}:${minute}:00`
}
