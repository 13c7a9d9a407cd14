import { expect, test } from 'vitest'
import { chatMessage } from '../../../../tests/chatMessage'
import { nameLineOf } from './message'
import { quoteOf } from './quote'

test.each([
  ['ZAVADIZA0100', '小满'],
  ['ZAVADIZA20002', ''],
])('a message of %s that names an agent stands under "%s"', (from, name) => {
  const cloudCustomData = JSON.stringify({ kfInfo: { kf: { nickName: '小满' } } })
  expect(nameLineOf(chatMessage({ flow: 'in', from, cloudCustomData }))).toBe(name)
})

test.each([
  [
    { messageID: '1', messageSender: { toString: 1 }, messageAbstract: [] },
    { messageSender: '', messageAbstract: '' },
  ],
  [{ messageID: { toString: 1 } }, undefined],
  [null, undefined],
])('the forged quote %j breaks no bubble', (messageReply, quote) => {
  const read = quoteOf(chatMessage({ cloudCustomData: JSON.stringify({ messageReply }) }))
  expect(read && { messageSender: read.messageSender, messageAbstract: read.messageAbstract }).toEqual(quote)
})
