import { newMessage } from '@shell/chat/newMessage'
import type { ChatMessage, MessageContent } from '@/api/chat'

/** A delivered text of the user's in a one-to-one chat, but for the fields given. */
export const chatMessage = (
  fields: Partial<Omit<ChatMessage, 'type' | 'payload'>> = {},
  content: MessageContent = { type: 'TIMTextElem', payload: { text: '你好' } },
): ChatMessage => ({
  ...newMessage(content, { to: 'ZAVADIZA2', conversationType: 'C2C' }, { userID: 'ZAVADIZA1', nick: '我', avatar: '' }),
  status: 'success',
  sequence: 1,
  ...fields,
})
