import type {
  ChatAccount,
  ChatEventName,
  ChatEvents,
  ChatFailure,
  ChatMessage,
  ChatQuestions,
  ChatUser,
  MessageContent,
  OutgoingMessage,
} from './records'

export type * from './records'

export class ChatError extends Error implements ChatFailure {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message)
  }
}

/** News of the chat, as its listeners get it. */
export interface ChatEvent<Name extends ChatEventName = ChatEventName> {
  name: Name
  data: ChatEvents[Name]
}
export type HearChat = <Name extends ChatEventName>(event: ChatEvent<Name>) => void

export type Addressee = Pick<OutgoingMessage, 'to' | 'conversationType'> &
  Partial<Pick<OutgoingMessage, 'needReadReceipt' | 'cloudCustomData' | 'offlinePushInfo'>>

/** A chat service, whoever runs it. Every failure is a `ChatError`. */
export interface ChatService {
  /** From the login to the logout, also while a lost line is being mended. */
  readonly isReady: boolean
  readonly me: ChatUser | undefined
  login(account: ChatAccount): Promise<void>
  /** Ends a login that is still under way, too. */
  logout(): Promise<void>
  ask<Name extends keyof ChatQuestions>(
    name: Name,
    ...given: Parameters<ChatQuestions[Name]>
  ): Promise<ReturnType<ChatQuestions[Name]>>
  /** A message to show at once and to send then. Files in it are local paths. */
  createMessage(content: MessageContent, to: Addressee): ChatMessage
  /** Sends it, or sends it again: it arrives once. Answers the message as the service has it. */
  sendMessage(message: ChatMessage, onProgress?: (fraction: number) => void): Promise<ChatMessage>
}
