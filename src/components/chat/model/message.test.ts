import { expect, test } from 'vitest'
import { chatMessage } from '../../../../tests/chatMessage'
import { nameLineOf } from './message'

test.each([
  ['ZAVADIZA0100', '小满'],
  ['ZAVADIZA20002', ''],
])('a message of %s that names an agent stands under "%s"', (from, name) => {
  const cloudCustomData = JSON.stringify({ kfInfo: { kf: { nickName: '小满' } } })
  expect(nameLineOf(chatMessage({ flow: 'in', from, cloudCustomData }))).toBe(name)
})
