/** The chat service's records and wire protocol. */

export type ConversationType = 'C2C' | 'GROUP'
export type RemindType = 'AcceptAndNotify' | 'AcceptNotNotify'

export interface ChatUser {
  userID: string
  nick: string
  avatar: string
}
export interface CustomField {
  key: string
  value: string
}

export interface GroupMember extends ChatUser {
  /** The member's name in this group. */
  nameCard: string
  /** Seconds, like every time here. */
  joinTime: number
  memberCustomField: CustomField[]
}

export interface GroupProfile {
  groupID: string
  name: string
  avatar: string
  memberCount: number
  groupCustomField: CustomField[]
  selfInfo: { joinTime: number }
}

// --- Messages

/** `url` is a local path until the file has been uploaded. */
export interface SentFile {
  url: string
  name: string
  size: number
  width?: number
  height?: number
  seconds?: number
  poster?: string
}

/** What each kind of message holds. */
export interface Payloads {
  TIMTextElem: { text: string; atUserList?: string[] }
  /** `data` is JSON text whose `businessID` names the kind, `description` its preview. */
  TIMCustomElem: { data: string; description: string; extension: string }
  TIMFaceElem: { index: number; data: string }
  /** Three sizes of one picture. */
  TIMImageElem: { ImageInfoArray: { URL: string; Width: number; Height: number }[] }
  TIMSoundElem: SentFile
  TIMVideoElem: SentFile
  TIMFileElem: SentFile
  TIMLocationElem: { description: string; longitude: number; latitude: number }
  /** Several messages forwarded as one record. `abstractList` holds the lines of its preview. */
  TIMRelayElem: { title: string; abstractList: string[]; messageList: MergedMessage[] }
  /** Something happened to the group. `newGroupProfile` holds what changed. */
  TIMGroupTipElem: {
    text: string
    userIDList: string[]
    /** 5: a member was made administrator; 6: is one no longer. */
    operationType?: number
    newGroupProfile?: Partial<Pick<GroupProfile, 'name' | 'avatar' | 'groupCustomField'>>
  }
}
export type MessageType = keyof Payloads

/** Type and payload that belong together. */
export type MessageContent = { [Type in MessageType]: { type: Type; payload: Payloads[Type] } }[MessageType]

/** A message inside a merged record. */
export type MergedMessage = MessageContent & { ID: string; from: string; nick: string; avatar: string; time: number }

/** For the notification on a phone that has closed the app. */
export interface ImOfflinePushInfo {
  /** The channel and urgency, in each phone maker's terms. */
  androidInfo: Record<string, string | number>
  apnsInfo: { sound: string }
  /** JSON passed to the receiving app when the notification is tapped. */
  extension: string
  description?: string
}

/** The fields set by the sender. `ID` is generated on the device, which makes resending idempotent. */
export type OutgoingMessage = MessageContent & {
  ID: string
  /** A chat user id, or a group id. */
  to: string
  conversationType: ConversationType
  needReadReceipt: boolean
  cloudCustomData: string
  offlinePushInfo?: ImOfflinePushInfo
}

export type ChatMessage = OutgoingMessage & {
  conversationID: string
  from: string
  nick: string
  avatar: string
  nameCard: string
  flow: 'in' | 'out'
  time: number
  /** Increasing order number assigned by the server; 0 until then. */
  sequence: number
  status: 'unSend' | 'success' | 'fail'
  /** Withdrawn. Only its sender still gets the content. */
  isRevoked: boolean
  /** The service has found sensitive content in it. */
  hasRiskContent?: boolean
  /** One-to-one chats: the recipient has read it. */
  isPeerRead: boolean
  readReceiptInfo: { isPeerRead: boolean; readCount: number; unreadCount: number }
}

export interface ReadReceipt {
  messageID: string
  conversationID: string
  isPeerRead: boolean
  readCount: number
  unreadCount: number
}

/** What a user has read and set in a conversation. */
export interface ConversationState {
  conversationID: string
  unreadCount: number
  messageRemindType: RemindType
  /** The JSON text of an object that the app keeps with the conversation; '' until something is stored. */
  customData: string
  /** What was typed and not sent. */
  draft: string
  /** Mentions of the user that are still unread: 1 the user, 2 everybody. */
  groupAtInfoList: { from: string; atTypeArray: (1 | 2)[] }[]
}

export interface Conversation extends ConversationState {
  type: ConversationType
  lastMessage?: MessageContent & { lastTime: number; messageForShow: string }
  userProfile?: ChatUser
  groupProfile?: GroupProfile
}

// --- Wire protocol

export interface ChatAccount {
  SDKAppID: number
  userID: string
  userSig: string
}

/** Every request with its result. All are idempotent, because they are resent after a reconnect. */
export interface ChatRequests {
  /** In the order in which they are shown: the latest message first. Without a message, the time of joining counts. */
  getConversationList(): Conversation[]
  /** Also for one that isn't in the list, such as a chat with somebody new. The user can store something with it too. */
  getConversationProfile(conversationID: string): Conversation
  updateConversation(
    conversationID: string,
    /** What it leaves out stays as it is, and so do stored keys of `customData` that the new object doesn't have. */
    changes: Partial<Pick<Conversation, 'draft' | 'messageRemindType'>> & { customData?: object },
  ): void
  /** Takes it off the list, as read. What was stored with it stays, and so do its messages unless they are cleared too. */
  deleteConversation(conversationID: string, clearHistory: boolean): void
  setMessageRead(conversationID: string): void
  getTotalUnreadMessageCount(): number

  /** One page, the oldest message first: the newest page, or the one before a known message. */
  getMessageList(conversationID: string, beforeID?: string): { messageList: ChatMessage[]; isCompleted: boolean }
  sendMessage(message: OutgoingMessage): ChatMessage
  /** Withdraws one of the user's own messages, for everybody. Possible for two minutes. */
  revokeMessage(messageID: string): ChatMessage
  deleteMessage(messageIDs: string[]): void
  sendMessageReadReceipt(messageIDs: string[]): void
  /**
   * Who has read a group message (filter 0) or has not (1). An empty cursor means the start, or in the result the end.
   */
  getGroupMessageReadMemberList(
    messageID: string,
    filter: 0 | 1,
    cursor: string,
    count: number,
  ): { userIDList: string[]; cursor: string }
  setTyping(conversationID: string, isTyping: boolean): void

  getUserProfile(userIDs: string[]): ChatUser[]
  getGroupProfile(groupID: string): GroupProfile
  getGroupMemberList(groupID: string, offset: number, count: number): GroupMember[]
  getGroupMemberProfile(groupID: string, userIDs: string[]): GroupMember[]
  joinGroup(groupID: string): 'JoinedSuccess' | 'AlreadyInGroup' | 'WaitAdminApproval'
  quitGroup(groupID: string): void
}

export interface ChatEvents {
  /** The whole list, ordered as by `getConversationList`. */
  onConversationListUpdated: Conversation[]
  onTotalUnreadMessageCountUpdated: number
  onMessageReceived: ChatMessage[]
  onMessageModified: ChatMessage[]
  onMessageReadReceiptReceived: ReadReceipt[]
  onTypingStateUpdated: { conversationID: string; isTyping: boolean }
  /** The client's own: the service could not tell what was said meanwhile, so open chats have to ask for it. */
  onMessagesMissed: true
}
export type ChatEventName = keyof ChatEvents

/** What the service sends. The client turns changed conversations into the whole list. */
export interface ServiceEvents extends Omit<ChatEvents, 'onMessagesMissed'> {
  /**
   * Which conversations have changed (also when the partner or the group has a new name or picture), appeared or left the
   * list; the others keep their order and needn't be named. `rows` are those that are in it now, each with its place in the
   * new list, counted from 0, the first one first. An id without a row has left: the user has deleted the conversation, or
   * is no longer in the group.
   */
  onConversationsChanged: { ids: string[]; rows: { index: number; conversation: Conversation }[] }
  /**
   * Conversations that the user has read, or changed by `updateConversation`: nothing else about them has changed. The
   * phone that asked for it is told too. In a frame with both events, this one is applied last.
   */
  onConversationStatesChanged: ConversationState[]
}

/** An error from the service or the connection. */
export interface ChatFailure {
  code: number
  message: string
}

/**
 * Client to server. The first request on every socket is "login", with a `ChatAccount`, an id that stays the same when the
 * socket has to be opened again, and the last `seq` received. Its result is the user, a `ChatUser`.
 */
export interface RequestFrame {
  id: number
  method: string
  args: unknown[]
  seq?: number
}

/**
 * Server to client: a response, events, or every 15 seconds (empty) a heartbeat, also while a login waits for its answer.
 * Compress the frames (permessage-deflate, keeping its context): that makes a text message ten times smaller on the line.
 *
 * `seq` numbers the events, so that a reconnect can resume: after the answer to "login", the next frame brings what has
 * changed since the client's `seq`. Keep the events for as long as a phone may be away. No number may come twice, not even
 * after a restart.
 *
 * Three kinds of clients get the present `seq`, `onConversationListUpdated` and `onTotalUnreadMessageCountUpdated` instead:
 * - One without a `seq` has just started.
 * - One whose `seq` the service doesn't know, as after a restart. Add, as `onMessageReceived`, what `sys_notify` has written
 *   to the user since one of their phones last deleted that conversation.
 * - One that has missed more than a thousand changes: all at once would stop a phone for seconds. Add what `sys_notify` has
 *   written meanwhile, in groups too.
 *
 * Send the whole list at no other time: open chats then read their newest messages anew, to find what they have missed.
 * They don't learn of older ones that were withdrawn or changed.
 */
export interface ServiceFrame {
  id?: number
  result?: unknown
  failure?: ChatFailure
  seq?: number
  events?: Partial<ServiceEvents>
}
