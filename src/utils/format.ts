import Big from 'big.js'
import { twoDigits } from './text'

const DEFAULT_PATTERN = 'yyyy-MM-dd hh:mm:ss'

/** A date text is local time; one with its own zone is read as it is. */
export const readDate = (date: string) => new Date(/T/.test(date) ? date : date.replaceAll('-', '/'))

/** A date text in a pattern of y, M, d, h, m, s, q and S. Of each letter the first run counts. */
export function dateFormat(date: string | null | undefined, pattern = DEFAULT_PATTERN): string {
  const time = readDate(date ?? '')
  if (Number.isNaN(time.getTime())) return ''
  const parts: [RegExp, number][] = [
    [/M+/, time.getMonth() + 1],
    [/d+/, time.getDate()],
    [/h+/, time.getHours()],
    [/m+/, time.getMinutes()],
    [/s+/, time.getSeconds()],
    [/q+/, Math.floor(time.getMonth() / 3) + 1],
    [/S/, time.getMilliseconds()],
  ]
  const withYear = pattern.replace(/y+/, run => String(time.getFullYear()).slice(-run.length))
  return parts.reduce(
    (text, [run, value]) => text.replace(run, letters => (letters.length === 1 ? String(value) : twoDigits(value))),
    withYear,
  )
}

/** Like `dateFormat`, but a date in another year is always shown in full. */
export const dateFormaYear = (date: string | null | undefined, pattern = DEFAULT_PATTERN) =>
  dateFormat(date, readDate(date ?? '').getFullYear() === new Date().getFullYear() ? pattern : 'yyyy-MM-dd hh:mm')

export function formatUTC(value: number | string | Date): string {
  const time = new Date(value)
  return `${time.getFullYear()}-${twoDigits(time.getMonth() + 1)}-${twoDigits(time.getDate())} ${time.getHours()}:${time.getMinutes()}:${time.getSeconds()}`
}

/** Commas between the thousands; the decimals stay. */
export function groupSeparator(value: number | string): string {
  const [whole = '', ...rest] = String(value).split('.')
  return [whole.replace(/\B(?=(\d{3})+$)/g, ','), ...rest].join('.')
}

/** An amount with two decimals: "12,000.50". */
export function formatNumberthousand(value: number | string | null | undefined): string {
  const plain = String(value || 0).replaceAll(',', '')
  // A non-numeric value ("--") is returned unchanged.
  return Number.isFinite(Number(plain)) ? groupSeparator(new Big(plain).toFixed(2)) : String(value)
}

/** Makes images and videos in server HTML fit the screen. */
export function richText(html: string): string {
  if (!/<img|<video/.test(html)) return html
  return html
    .replace(/<img[^>]*>/gi, tag => tag.replace(/\s(style|width|height)=("[^"]+"|'[^']+')/gi, ''))
    .replace(/<video[^>]*>/gi, tag =>
      tag.replace(/\sheight=("[^"]*"|'[^']*')/gi, '').replace(/\swidth=("[^"]*"|'[^']*')/gi, ' width="100%"'),
    )
    .replace(/style="[^"]*"/gi, style => style.replace(/width:[^;"]*;/gi, 'max-width:100%;'))
    .replace(/<br[^>]*\/>/gi, '')
    .replace(/<img/gi, '<img style="max-width:100%;height:auto;display:block;margin:0px auto;"')
}
