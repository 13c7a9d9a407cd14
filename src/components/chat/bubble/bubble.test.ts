import { expect, test, vi } from 'vitest'
import { chatMessage } from '../../../../tests/chatMessage'
import { inScope } from '../../../../tests/inScope'
import type { ChatMessage, MessageContent } from '@/api/chat'
import { createChat } from '../model/chat'
import { readStateOf } from './readState'
import { toolActions } from './toolActions'

const card: MessageContent = { type: 'TIMCustomElem', payload: { data: '{}', description: '', extension: '' } }
const inGroup = (readCount: number, unreadCount: number, needReadReceipt = true) =>
  chatMessage({
    conversationType: 'GROUP',
    needReadReceipt,
    readReceiptInfo: { isPeerRead: false, readCount, unreadCount },
  })

test.each<[ChatMessage, object]>([
  [chatMessage(), { state: 'Unread' }],
  [chatMessage({ isPeerRead: true }), { state: 'Read' }],
  [chatMessage({ isPeerRead: true, needReadReceipt: true }), { state: 'Unread' }],
  [chatMessage({}, card), { state: 'NotShow' }],
  [inGroup(0, 0), { state: 'Unread', mark: 'never' }],
  [inGroup(0, 5), { state: 'Unread', mark: '' }],
  [inGroup(3, 2), { state: 'PartiallyRead', mark: 3 }],
  [inGroup(5, 0), { state: 'AllRead' }],
  [inGroup(3, 2, false), { state: 'NotShow' }],
])('read state %#', (message, expected) => expect(readStateOf(message)).toEqual(expected))

test.each<[string, string, ChatMessage, string]>([
  ["another's text", 'GROUPa', chatMessage({ flow: 'in' }), '复制 提醒 引用 转发 多选'],
  ["another's text", 'GROUPclosed', chatMessage({ flow: 'in' }), '复制 转发 多选'],
  ['an own text', 'GROUPa', chatMessage(), '复制 引用 撤回 转发 多选'],
  ['an old own text', 'C2Ca', chatMessage({ time: 1 }), '复制 引用 转发 多选'],
  ['a failed text', 'C2Ca', chatMessage({ status: 'fail' }), '复制'],
  ['a card', 'GROUPa', chatMessage({ flow: 'in' }, card), '提醒'],
  ['a card', 'C2Ca', chatMessage({ flow: 'in' }, card), ''],
  ['a risky text', 'GROUPa', chatMessage({ flow: 'in', hasRiskContent: true }), ''],
])('the tool of %s in %s', async (_case, conversationID, message, expected) => {
  const transport = { getHistory: vi.fn(), createMessage: vi.fn(), sendMessage: vi.fn(), revokeMessage: vi.fn() }
  const chat = createChat(conversationID, transport)
  await inScope(() => {
    chat.handle('forward', () => {})
    if (conversationID !== 'GROUPclosed') chat.handle('reEdit', () => {})
  })
  expect(
    toolActions(message, chat)
      .map(({ caption }) => caption)
      .join(' '),
  ).toBe(expected)
})
