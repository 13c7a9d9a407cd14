/*
 * Checks how a restriction message is split into its runs and seconds, and how a duration becomes
 * digits.
 */
import { expect, it } from 'vitest'
import { clockDigits, parseRestriction } from './restriction'

it.each([
  ['多次取消，取消太多#取消#5400', '多次', '【取消】', '，取消太多', 5400],
  ['<b>$&</b>#$&#soon', '<b>', '【$&】', '</b>', 0],
  ['暂时无法下单#别的#-3', '暂时无法下单', '', '', 0],
  ['暂时无法下单', '暂时无法下单', '', '', 0],
])('reads %s', (message, before, stressed, after, seconds) => {
  expect(parseRestriction(message)).toEqual({ before, stressed, after, seconds })
})

it('does not reduce the hours to a day', () => {
  // The hours may pass 99: 123 gives 12 and 3, so the tens aren't always one digit.
  expect(clockDigits(123 * 3600 + 30 * 60 + 59).flat()).toEqual([12, 3, 3, 0, 5, 9])
})
