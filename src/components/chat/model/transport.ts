import type { Addressee } from '@shell/chat/service'
import type { ChatMessage, MessageContent } from '@/api/chat'

/** What a sender may add to a message's content. */
export type SendOptions = Omit<Addressee, 'to' | 'conversationType'>

/** How one conversation reaches its server. The chat does not offer what a transport leaves out. */
export interface ChatTransport {
  /** One page, oldest first: the newest page, or the one before a message. */
  getHistory(before?: ChatMessage): Promise<{ messageList: ChatMessage[]; isCompleted: boolean }>
  createMessage(content: MessageContent, options: SendOptions): ChatMessage
  /** Sends a message, or sends it again. Resolves to the message as the server has it, under the same `ID`. */
  sendMessage(message: ChatMessage, onProgress: (fraction: number) => void): Promise<ChatMessage>
  revokeMessage?(message: ChatMessage): Promise<ChatMessage>
  sendReadReceipts?(messages: ChatMessage[]): Promise<void>
  setTyping?(isTyping: boolean): void
  saveDraft?(draft: string): void
}
