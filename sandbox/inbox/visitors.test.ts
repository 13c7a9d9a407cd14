/*
 * Checks the unread counter and the order of the visitor list.
 */
import { expect, test } from 'vitest'
import { openSandbox } from '../openSandbox'

test('a visitor counts once until the list is read, and nobody visits themselves', () => {
  const { visitors, notices } = openSandbox().world
  const count = () => notices.unreadOf('20007').visitorNumber
  for (const visitorId of ['20002', '20003', '20007', '20002']) visitors.add('20007', visitorId)
  // The second visit of '20002' moves it to the front without counting again.
  expect([count(), visitors.of('20007').map(({ gamerId }) => gamerId)]).toEqual([2, ['20002', '20003']])

  notices.read('20007', 'visitorNumber')
  visitors.add('20007', '20003')
  expect(count()).toBe(1)
})
