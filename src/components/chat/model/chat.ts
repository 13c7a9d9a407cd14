import { inject, markRaw, provide, reactive, ref, shallowRef, watch, type Component, type InjectionKey } from 'vue'
import type { ChatMessage, Conversation, MessageContent } from '@/api/chat'
import { OTHER_LOGIN } from '@/utils/network/readError'
import { session } from '@/utils/session/session'
import { createActions } from './actions'
import { addresseeOf } from './addresseeOf'
import { withQuote } from './quote'
import type { ChatTransport, SendOptions } from './transport'
import { useMessages } from './useMessages'

export type ToolbarDisplayType = 'none' | 'emojiPicker' | 'tools'

/** How the list renders a message. */
export interface MessageLayout {
  /** Takes the prop `message`. Without one, the row shows its time only. */
  component?: Component
  /** "row": across the list, without a bubble, and kept when withdrawn. "bare": in a bubble's place, without its frame. */
  frame: 'row' | 'bubble' | 'card' | 'media' | 'bare'
  hasAvatar?: boolean
}

/**
 * How a chat differs from the ordinary one. Its look is set by the CSS variables `--own-bubble`, `--avatar-radius`,
 * `--failure-mark` and `--tools-height`.
 */
interface ChatOptions {
  /** Replaces the table in `cards/layout.ts`. */
  layoutOf?: (message: ChatMessage) => MessageLayout
  hidesReadStatus?: boolean
  /** A tap on the failure mark asks no question. */
  resendsAtOnce?: boolean
}

/**
 * One page's conversation: its messages, and what list, cards and composer share. It belongs to the user who opened it:
 * nothing leaves it once another has logged in. Don't destructure it.
 */
export function createChat(conversationID: string, transport: ChatTransport, options: ChatOptions = {}) {
  const { deliver, ...list } = useMessages(transport)
  const { conversationType, to } = addresseeOf(conversationID)
  const isGroup = conversationType === 'GROUP'
  const { generation } = session
  const isOurs = () => generation === session.generation
  const quoteMessage = shallowRef<ChatMessage>()
  // A quote would carry the withdrawn words back into the chat.
  watch(
    () => quoteMessage.value && list.find(quoteMessage.value.ID)?.isRevoked,
    isRevoked => isRevoked && (quoteMessage.value = undefined),
  )

  /** Shows the message at once and sends it; a text takes the pending quote along. Rejects when sending fails. */
  async function send(content: MessageContent, options: SendOptions = {}) {
    if (!isOurs()) throw OTHER_LOGIN
    const quoted = content.type === 'TIMTextElem' ? quoteMessage.value : undefined
    if (quoted) quoteMessage.value = undefined
    const cloudCustomData = quoted ? withQuote(options.cloudCustomData, quoted) : options.cloudCustomData
    return deliver(transport.createMessage(content, { ...options, cloudCustomData }))
  }

  const { revokeMessage } = transport
  return reactive({
    conversationID,
    options: markRaw(options),
    isGroup,
    groupID: isGroup ? to : '',
    /** Name, avatar, draft and custom data; absent until the server has responded. */
    conversation: shallowRef<Conversation>(),
    isPeerTyping: ref(false),
    /** The message that the next text will quote. */
    quoteMessage,
    /** The composer's open panel. A tap on the list closes it. */
    inputToolbarDisplayType: ref<ToolbarDisplayType>('none'),
    /** The selected message ids; absent outside of multiple selection. */
    selection: ref<Set<string>>(),
    ...list,
    ...createActions(),
    send,
    resend: deliver,
    revoke: revokeMessage && (async (message: ChatMessage) => list.modify([await revokeMessage(message)])),
    setTyping: (isTyping: boolean) => void (isOurs() && transport.setTyping?.(isTyping)),
    saveDraft: (draft: string) => void (isOurs() && transport.saveDraft?.(draft)),
  })
}
export type Chat = ReturnType<typeof createChat>

export const chatKey: InjectionKey<Chat> = Symbol('chat')

export const provideChat = (chat: Chat) => provide(chatKey, chat)

/** The conversation of the page that this component is on. */
export function useChat(): Chat {
  const chat = inject(chatKey)
  if (!chat) throw new Error('useChat works inside a chat only')
  return chat
}
