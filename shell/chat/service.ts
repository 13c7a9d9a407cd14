import type {
  ChatAccount,
  ChatEventName,
  ChatEvents,
  ChatFailure,
  ChatMessage,
  ChatRequests,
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

export interface ChatEvent<Name extends ChatEventName = ChatEventName> {
  name: Name
  data: ChatEvents[Name]
}
export type ChatListener = <Name extends ChatEventName>(event: ChatEvent<Name>) => void

export type Addressee = Pick<OutgoingMessage, 'to' | 'conversationType'> &
  Partial<Pick<OutgoingMessage, 'needReadReceipt' | 'cloudCustomData' | 'offlinePushInfo'>>

/** The chat client's interface. Every failure is a `ChatError`. */
export interface ChatService {
  /** True from login to logout, also while reconnecting. */
  readonly isReady: boolean
  readonly me: ChatUser | undefined
  login(account: ChatAccount): Promise<void>
  /** Also cancels a pending login. */
  logout(): Promise<void>
  request<Name extends keyof ChatRequests>(
    name: Name,
    ...args: Parameters<ChatRequests[Name]>
  ): Promise<ReturnType<ChatRequests[Name]>>
  /** Builds a local message that can be shown before it is sent. Its files are local paths. */
  createMessage(content: MessageContent, to: Addressee): ChatMessage
  /** Sends or resends a message; it is delivered once. Returns the server's copy. */
  sendMessage(message: ChatMessage, onProgress?: (fraction: number) => void): Promise<ChatMessage>
}
