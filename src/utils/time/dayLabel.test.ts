import { expect, test } from 'vitest'
import { dayLabel } from './dayLabel'

const NOW = new Date(2026, 2, 3, 15, 30)

test.each([
  ['2026-03-03 00:00:01', '00:00'],
  [new Date(2026, 2, 3, 9, 5).getTime(), '09:05'],
  ['2026-03-03 00:00:00', '昨天'],
  ['2026-03-02 00:00:00', '星期一'],
  ['2026-02-25 12:00:00', '星期三'],
  ['2026-02-25 00:00:00', '2026-02-25'],
  [0, ''],
  [undefined, ''],
  ['soon', ''],
])('%s is labelled "%s"', (time, label) => {
  expect(dayLabel(time, NOW)).toBe(label)
})
