import { expect, test } from 'vitest'
import { openSheet } from '../../../tests/inSheet'
import OnlineStatusPopup from './OnlineStatusPopup.vue'

test('a choice that was not confirmed is dropped', async () => {
  const { sheet, post, tap, reopen } = await openSheet(OnlineStatusPopup, {}, () => 'ON')
  await tap('离线')
  await reopen()
  expect(sheet.get('[aria-checked=true]').text()).toBe('在线')
  await tap('离线', '确定')
  expect(post.mock.calls.map(([, input]) => input)).toEqual([{ onlineStatus: 'OFF' }])
})
