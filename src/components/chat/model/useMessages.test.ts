import { expect, test, vi } from 'vitest'
import { chatMessage } from '../../../../tests/chatMessage'
import type { ChatMessage } from '@/api/chat'
import { mergeMessages } from './mergeMessages'
import type { ChatTransport } from './transport'
import { useMessages } from './useMessages'

const sent = (ID: string, sequence: number) => chatMessage({ ID, sequence })
const unsent = (ID: string) => chatMessage({ ID, sequence: 0, status: 'unSend' })
const failed = (ID: string) => chatMessage({ ID, sequence: 0, status: 'fail' })
const MARKS = { success: '', unSend: '…', fail: '!' }
const outline = (list: readonly ChatMessage[]) => list.map(({ ID, status }) => ID + MARKS[status]).join(' ')

test.each<[string, ChatMessage[], string]>([
  ['a page overlaps live messages', [sent('b', 2), sent('a', 1), sent('b', 2)], 'a b'],
  ['the first of two is confirmed', [unsent('a'), unsent('b'), sent('a', 5)], 'a b…'],
  ['a confirmation comes after a later message', [unsent('a'), sent('b', 6), sent('a', 5)], 'a b'],
  ['a timeout comes after the history had it', [unsent('a'), sent('a', 1), failed('a')], 'a'],
  ['the chat goes on after a failure', [sent('a', 1), unsent('b'), failed('b'), sent('c', 2)], 'a b! c'],
  ['a failed message is sent again', [sent('a', 1), failed('b'), unsent('c'), unsent('b')], 'a c… b…'],
])('the order when %s', (_case, arrivals, expected) => {
  expect(outline(arrivals.reduce<ChatMessage[]>((list, one) => mergeMessages(list, [one]), []))).toBe(expected)
})

const open = (transport: Partial<ChatTransport>) =>
  useMessages({ getHistory: vi.fn(), createMessage: vi.fn(), sendMessage: vi.fn(), ...transport })

test('history loads one page at a time, and a failed page is requested again', async () => {
  const getHistory = vi
    .fn<ChatTransport['getHistory']>()
    .mockResolvedValueOnce({ messageList: [sent('b', 2)], isCompleted: false })
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValueOnce({ messageList: [sent('a', 1)], isCompleted: true })
  const list = open({ getHistory })

  await Promise.all([list.loadHistory(), list.loadHistory()])
  expect([await list.loadHistory(), list.isLoading.value, list.isCompleted.value]).toEqual([false, false, false])
  await list.loadHistory()
  await list.loadHistory()
  expect(getHistory.mock.calls.map(([before]) => before?.ID)).toEqual([undefined, 'b', 'b'])
  expect(outline(list.messages.value)).toBe('a b')
})

test('a received message is acknowledged once, and again only after a failure', async () => {
  const sendReadReceipts = vi.fn(async (_due: ChatMessage[]) => {}).mockRejectedValueOnce(new Error('offline'))
  const { acknowledge } = open({ sendReadReceipts })
  const seen = [chatMessage({ ID: 'a', flow: 'in', needReadReceipt: true }), chatMessage({ flow: 'in' }), sent('b', 2)]

  await acknowledge(seen)
  await Promise.all([acknowledge(seen), acknowledge(seen)])
  expect(sendReadReceipts.mock.calls.map(([due]) => outline(due))).toEqual(['a', 'a'])
})
