import { expect, it } from 'vitest'
import { groupByDay } from './groupByDay'

it('joins a row to the first group of its label, but never rows without a time', () => {
  const times = ['2025-03-09 10:05:00', '2025-03-08 20:00:00', '', '2025-03-09 10:01:00', '', '2025-03-09 00:00:00']
  const groups = groupByDay(times, time => time, new Date(2025, 2, 9, 12))
  expect(groups.map(({ showDate, items }) => [showDate, items.length])).toEqual([
    ['10:05', 1],
    ['昨天', 2],
    ['', 1],
    ['10:01', 1],
    ['', 1],
  ])
})
