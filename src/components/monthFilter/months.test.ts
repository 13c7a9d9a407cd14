import { expect, it } from 'vitest'
import { monthName, monthOf, pickableMonths } from './months'

it('offers no month of the future', () => {
  const years = pickableMonths(new Date(2025, 2, 31))
  expect(years.map(({ value, children }) => [value, children.at(-1)!.text])).toEqual([
    [2025, '3月'],
    [2024, '12月'],
  ])
})

it('sends a month with its zero and shows it without', () => {
  expect([monthOf(new Date(2025, 8, 1)), monthName('2025-09'), monthName('')]).toEqual(['2025-09', '2025年9月', ''])
})
