import type { Tag, TagGroup } from '@/api/gamer'

export const MAX_TAGS = 5
/** How many years of birth are offered. */
export const YEARS = 100
const COLUMNS = 4

/** The tags of all groups, dealt into columns in turn. */
export function tagColumns(groups: TagGroup[]): Tag[][] {
  const all = groups.flatMap(({ gamerTags = [] }) => gamerTags)
  return Array.from({ length: COLUMNS }, (_, column) => all.filter((_tag, i) => i % COLUMNS === column))
}

export interface Day {
  year: number
  month: number
  day: number
}

export const firstOfThisYear = (): Day => ({ year: new Date().getFullYear(), month: 1, day: 1 })

export const daysIn = (year: number, month: number) => new Date(year, month, 0).getDate()

/** "1998-3-7"; empty for a future date. */
export const birthday = (year: number, month: number, day: number) =>
  new Date(year, month - 1, day).getTime() < Date.now() ? `${year}-${month}-${day}` : ''
