import { expect, test } from 'vitest'
import type { Conversation } from '@/api/chat'
import { atText, EmojiFun, pageOfAccount } from './conversationRows'

type LastMessage = Conversation['lastMessage']
const text = (text: string): LastMessage => ({
  type: 'TIMTextElem',
  payload: { text },
  messageForShow: text,
  lastTime: 1,
})
const card = (description: unknown) =>
  ({ type: 'TIMCustomElem', payload: { description }, messageForShow: '[自定义消息]' }) as LastMessage

test.each([
  [text('[TUIEmoji_Smile][TUIEmoji_Smile][TUIEmoji_New][好]'), '[微笑][微笑][TUIEmoji_New][好]'],
  [card('[订单]'), '[订单]'],
  [card(''), '[无法查看当前消息,请升级APP]'],
  [card({ forged: true }), '[无法查看当前消息,请升级APP]'],
  [undefined, ''],
])('preview %#', (message, preview) => {
  expect(EmojiFun(message)).toBe(preview)
})

test.each([
  ['wind', [2, 1], '风见@你'],
  ['wind', [1, 2], '风见@所有人'],
  ['wind', [1, 3], ''],
  ['unknown', [1], ''],
])('the last mention counts: %s %j', (from, kinds, mark) => {
  const conversation = { groupAtInfoList: kinds.map(kind => ({ from, atTypeArray: [kind] })) } as Conversation
  expect(atText(conversation, new Map([['wind', '风见']]))).toBe(mark)
})

test.each([
  ['ZAVADIZA00003', '/pagesMsg/serviceMsg'],
  ['ZAVADIZA00004', '/pagesMsg/officialMsg'],
  ['ZAVADIZA00201', '/pagesIm/message/customerPages'],
  ['ZAVADIZA00301', undefined],
  ['ZAVADIZA20020', undefined],
])('%s opens %s', (userID, page) => {
  expect(pageOfAccount(userID)).toBe(page)
})
