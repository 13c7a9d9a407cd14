import type { ChatMessage, MergedMessage, MessageContent } from '@/api/chat'
import { keysToNames } from '@/components/chat/emoji/emojiNames'
import { abstractOf, showName } from '@/components/chat/model/message'

const PREVIEW_LINES = 3
const PREVIEW_LENGTH = 60

/** Only the content travels on: a forwarded text mentions nobody and quotes nothing. */
const contentOf = ({ type, payload }: ChatMessage) =>
  ({ type, payload: type === 'TIMTextElem' ? { text: payload.text } : payload }) as MessageContent

function titleOf(messages: ChatMessage[]) {
  if (messages[0]?.conversationType === 'GROUP') return '群聊的聊天记录'
  return `${[...new Set(messages.map(showName))].join('和')}的聊天记录`
}

/** What is sent to each chosen conversation: the messages one by one, or one record that holds them all. */
export function forwardContents(messages: ChatMessage[], isMerged: boolean): MessageContent[] {
  if (!isMerged) return messages.map(contentOf)
  const messageList = messages.map((message): MergedMessage => {
    const { ID, from, avatar, time } = message
    return { ...contentOf(message), ID, from, nick: showName(message), avatar, time }
  })
  const abstractList = messageList
    .slice(0, PREVIEW_LINES)
    .map(message => `${message.nick}: ${keysToNames(abstractOf(message))}`.slice(0, PREVIEW_LENGTH))
  return [{ type: 'TIMRelayElem', payload: { title: titleOf(messages), abstractList, messageList } }]
}
