import { twoDigits } from '../text'
import { readTime } from './readTime'

/** The end time, for `useCountdown`, of a server's "seconds left", which came with `record` or just now. */
export const endTimeIn = (seconds = 0, record?: object) => (record ? readTime(record) : Date.now()) + seconds * 1000

/** Hours, minutes and seconds. */
export const clockParts = (total: number) =>
  [Math.floor(total / 3600), Math.floor(total / 60) % 60, total % 60] as const

/** "25:01:01". Under an hour "01:05", or "00:01:05" with `alwaysHours`. */
export function clockText(total: number, alwaysHours = false): string {
  const [hours, ...rest] = clockParts(total)
  return (hours || alwaysHours ? [hours, ...rest] : rest).map(twoDigits).join(':')
}

/** "1天5秒": the parts that are 0 are left out. */
export function durationText(total: number): string {
  const [hours, minutes, seconds] = clockParts(total)
  return Object.entries({ 天: Math.floor(hours / 24), 小时: hours % 24, 分: minutes, 秒: seconds })
    .map(([unit, count]) => (count ? `${count}${unit}` : ''))
    .join('')
}
