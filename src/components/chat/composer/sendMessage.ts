import type { MessageContent } from '@/api/chat'
import { bus } from '@/utils/bus'
import { readRecord } from '@/utils/readRecord'
import { userStorage } from '@/utils/storage/userStorage'
import { view } from '@/utils/ui/viewUtil'
import type { Chat } from '../model/chat'
import { showSendFailure } from './sendFailure'

declare module '@/utils/bus' {
  interface BusEvents {
    /** The user has sent something from the chat page on top, whatever comes of it. */
    'record-send-msg': () => void
  }
}

export type ComposedMessage = MessageContent

export const withCustomerSessionId = (cloudCustomData: string, sessionId: string) =>
  JSON.stringify({ ...readRecord(cloudCustomData), kfInfo: { sessionId } })

/** Names the customer-service session, while the chat on top has one. */
function sessionData() {
  const sessionId = userStorage.get<string>('customer-session-id')
  return sessionId ? withCustomerSessionId('', sessionId) : undefined
}

/** A message waits for the line, and its author hears why. */
function tellIfOffline() {
  if (!navigator.onLine) void view.showToast('网络异常！')
}

/** Sends texts and cards in parallel, and shows each failure. A failed message stays in the list, to be sent again. */
export function sendChatMessages(messages: ComposedMessage[], chat: Chat) {
  for (const message of messages) {
    const isText = message.type === 'TIMTextElem'
    if (isText && !message.payload.text) continue
    const quoted = chat.quoteMessage
    chat.send(message, { cloudCustomData: isText ? sessionData() : undefined }).catch((error: unknown) => {
      showSendFailure(error)
      // A quote that was chosen meanwhile belongs to the next text.
      if (chat.quoteMessage === quoted) chat.quoteMessage = undefined
    })
  }
  tellIfOffline()
  bus.emit('record-send-msg')
}

/** Sends a picture, a face or a voice. These go with the chat service's default push. */
export function sendMedia(content: MessageContent, chat: Chat) {
  chat.send(content, { cloudCustomData: sessionData(), offlinePushInfo: undefined }).catch(showSendFailure)
  tellIfOffline()
}
