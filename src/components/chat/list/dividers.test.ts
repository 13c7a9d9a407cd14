import { expect, test } from 'vitest'
import { chatMessage } from '../../../../tests/chatMessage'
import { firstUnreadID, timeLabel } from './dividers'

test.each([
  ['2026-03-10T00:01', '00:01'],
  ['2026-03-09T23:59', '昨天 23:59'],
  ['2026-03-04T08:00', '星期三 08:00'],
  ['2026-03-03T08:00', '3月3日 08:00'],
  ['2025-12-31T08:00', '2025年12月31日 08:00'],
])('%s reads %s', (time, expected) => {
  expect(timeLabel(new Date(time).getTime() / 1000, new Date('2026-03-10T00:05'))).toBe(expected)
})

test.each([
  [0, undefined],
  [50, undefined],
  [100, '200'],
  [150, '200'],
  [300, undefined],
])('with the mark %i, the history line is above %s', (mark, expected) => {
  const messages = [100, 200, 300].map(time => chatMessage({ ID: String(time), time }))
  expect(firstUnreadID(messages, mark)).toBe(expected)
})
