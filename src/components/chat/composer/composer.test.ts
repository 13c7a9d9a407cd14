import { flushPromises } from '@vue/test-utils'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { ChatError } from '@shell/chat/service'
import { navigateBack, setForeground } from '@shell/pages'
import { chatMessage } from '../../../../tests/chatMessage'
import { inScope } from '../../../../tests/inScope'
import type { ChatMessage, Conversation } from '@/api/chat'
import { bus } from '@/utils/bus'
import { userStorage } from '@/utils/storage/userStorage'
import { view } from '@/utils/ui/viewUtil'
import { createChat } from '../model/chat'
import type { ChatTransport } from '../model/transport'
import { sendChatMessages, sendMedia, type ComposedMessage } from './sendMessage'
import { useDraft } from './useDraft'
import { useEditor, type Editor } from './useEditor'

const lee = { id: 'lee', label: 'Lee ' }
const text = (text: string): ComposedMessage => ({ type: 'TIMTextElem', payload: { text } })

async function openChat(conversationID = 'GROUPa') {
  const sendMessage = vi.fn(async (message: ChatMessage) => message)
  const saveDraft = vi.fn()
  const transport: ChatTransport = {
    getHistory: vi.fn(),
    createMessage: (content, options) => chatMessage(options, content),
    sendMessage,
    saveDraft,
  }
  const chat = createChat(conversationID, transport)
  const { result: editor } = await inScope(() => {
    const editor = useEditor(chat)
    useDraft(editor, chat)
    return editor
  })
  return { chat, editor, sendMessage, saveDraft, sent: () => sendMessage.mock.calls.map(([message]) => message) }
}

beforeEach(() => localStorage.clear())

describe('sending', () => {
  test.each<[string, (editor: Editor) => void, object[]]>([
    ['nothing', () => {}, []],
    ['blanks', editor => editor.setText('  '), [{ text: '  ' }]],
    ['an emoji', editor => editor.setText('好[赞]'), [{ text: '好[TUIEmoji_Like]' }]],
    [
      'one member twice',
      editor => [lee, lee].forEach(mention => editor.insertAt(mention, '@')),
      [{ text: '@Lee @Lee ', atUserList: ['lee'] }],
    ],
    [
      'a mention that was edited',
      editor => {
        editor.insertAt(lee, '@')
        editor.setText('@Lee')
      },
      [{ text: '@Lee' }],
    ],
  ])('%s', async (_case, write, payloads) => {
    const { editor, sent } = await openChat()
    const emit = vi.spyOn(bus, 'emit').mockClear()
    write(editor)
    editor.handleSendMessage()
    expect(sent().map(({ payload }) => payload)).toStrictEqual(payloads)
    expect(editor.inputText).toBe('')
    expect(emit).toHaveBeenCalledExactlyOnceWith('record-send-msg')
  })

  test('texts and faces name the customer-service session, cards do not', async () => {
    const { chat, sent } = await openChat()
    userStorage.set('customer-session-id', 's1')
    sendChatMessages(
      [text('a'), { type: 'TIMCustomElem', payload: { data: '{}', description: '', extension: '' } }],
      chat,
    )
    sendMedia({ type: 'TIMFaceElem', payload: { index: 1, data: 'yz00' } }, chat)
    const session = '{"kfInfo":{"sessionId":"s1"}}'
    expect(sent().map(({ cloudCustomData }) => cloudCustomData)).toEqual([session, undefined, session])
  })

  test.each([
    [10007, '仅群成员可以发送消息~'],
    [8001, '消息长度超出限制,消息长度不要超过12K'],
    [10017, '群聊已禁言'],
  ])('failure %i is shown, and the next message is still sent', async (code, toast) => {
    const { chat, sendMessage } = await openChat()
    const showToast = vi.spyOn(view, 'showToast').mockReset().mockResolvedValue()
    sendMessage.mockRejectedValueOnce(new ChatError(code, '群聊已禁言'))
    sendChatMessages([text('a'), text('b')], chat)
    await flushPromises()
    expect(showToast).toHaveBeenCalledExactlyOnceWith(toast)
    expect(sendMessage).toHaveBeenCalledTimes(2)
  })

  test('a failure clears the quote, unless a newer one was chosen', async () => {
    const { chat, sendMessage } = await openChat()
    sendMessage.mockRejectedValue(new ChatError(8001, ''))
    chat.quoteMessage = chatMessage()
    sendChatMessages([{ type: 'TIMCustomElem', payload: { data: '{}', description: '', extension: '' } }], chat)
    await flushPromises()
    expect(chat.quoteMessage).toBeUndefined()

    sendChatMessages([text('a')], chat)
    const newer = (chat.quoteMessage = chatMessage())
    await flushPromises()
    expect(chat.quoteMessage).toBe(newer)
  })
})

describe('drafts', () => {
  const withDraft = (draft: string): Conversation => ({
    conversationID: 'GROUPa',
    type: 'GROUP',
    unreadCount: 0,
    messageRemindType: 'AcceptAndNotify',
    customData: '',
    groupAtInfoList: [],
    draft,
  })

  test('text, mentions and quote return to their own conversation, once', async () => {
    const first = await openChat()
    const quoted = (first.chat.quoteMessage = chatMessage())
    first.editor.insertAt(lee, '@')
    await navigateBack()
    expect(JSON.parse(first.saveDraft.mock.lastCall![0])).toMatchObject({ html: '@Lee ', messageID: quoted.ID })

    expect((await openChat('GROUPb')).editor.inputText).toBe('')
    const again = await openChat()
    again.editor.handleSendMessage()
    expect(again.sent()).toMatchObject([
      { payload: { text: '@Lee ', atUserList: ['lee'] }, cloudCustomData: expect.stringContaining(quoted.ID) },
    ])
    await flushPromises()
    expect((await openChat()).editor.inputText).toBe('')
  })

  test.each([
    ['is taken', '', '{"html":"别处写的"}', '别处写的'],
    ['never replaces what was typed meanwhile', '刚写的', '{"html":"别处写的"}', '刚写的'],
    ['may be unreadable', '', '{"html":7,"mentions":[null]}', ''],
  ])("another device's draft %s, and is cleared", async (_case, typed, draft, expected) => {
    const { chat, editor, saveDraft } = await openChat()
    editor.setText(typed)
    chat.conversation = withDraft(draft)
    await flushPromises()
    expect(editor.inputText).toBe(expected)
    expect(saveDraft).toHaveBeenLastCalledWith('')
  })

  test('the service holds the draft while the app is in the background, and the editor keeps it', async () => {
    const { editor, saveDraft } = await openChat()
    editor.setText('等等')
    await flushPromises()
    setForeground(false)
    setForeground(true)
    expect(saveDraft.mock.calls).toEqual([[expect.stringContaining('等等')], ['']])
    expect(editor.inputText).toBe('等等')
  })
})
