import { afterEach, expect, it, vi } from 'vitest'
import { birthday, daysIn, tagColumns } from './choices'

afterEach(() => {
  vi.useRealTimers()
})

it('deals the tags of all groups into four columns', () => {
  const tag = (name: string) => ({ gamerTagId: name, name })
  const columns = tagColumns([{ gamerTags: [...'abcde'].map(tag) }, {}, { gamerTags: [...'fghi'].map(tag) }])
  expect(columns.map(column => column.map(({ name }) => name).join(''))).toEqual(['aei', 'bf', 'cg', 'dh'])
})

it.each([
  [2024, 2, 29],
  [2023, 2, 28],
  [2024, 4, 30],
  [2024, 12, 31],
])('%i-%i has %i days', (year, month, days) => {
  expect(daysIn(year, month)).toBe(days)
})

it.each([
  [1998, 3, 7, '1998-3-7'],
  [2024, 5, 20, '2024-5-20'],
  [2024, 5, 21, ''],
])('a birthday on %i-%i-%i reads "%s" on 20 May 2024', (year, month, day, text) => {
  vi.useFakeTimers({ now: new Date(2024, 4, 20, 8) })
  expect(birthday(year, month, day)).toBe(text)
})
