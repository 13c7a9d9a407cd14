import { twoDigits } from '@/utils/text'

/** A month as the server names it: "2025-03". */
export const monthKey = (year: number, month: number) => `${year}-${twoDigits(month)}`

export const monthOf = (date: Date) => monthKey(date.getFullYear(), date.getMonth() + 1)

/** "2025-03" reads "2025年3月". */
export function monthName(key: string) {
  const [year, month] = key.split('-')
  return month ? `${year}年${Number(month)}月` : ''
}

/** The picker's linked columns: this year up to the present month, then all of last year. */
export function pickableMonths(today: Date) {
  const yearWith = (year: number, months: number) => ({
    text: String(year),
    value: year,
    children: Array.from({ length: months }, (_, i) => ({ text: `${i + 1}月`, value: i + 1 })),
  })
  return [yearWith(today.getFullYear(), today.getMonth() + 1), yearWith(today.getFullYear() - 1, 12)]
}
