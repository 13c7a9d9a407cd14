import { newId } from '../ids'
import type { Addressee, ChatMessage, ChatUser, MessageContent } from './service'

/** A message as its sender sees it before the service has it. */
export const newMessage = (
  content: MessageContent,
  { needReadReceipt = false, cloudCustomData = '', ...address }: Addressee,
  { userID, nick, avatar }: ChatUser,
): ChatMessage => ({
  ...content,
  ...address,
  ID: newId(),
  needReadReceipt,
  cloudCustomData,
  conversationID: address.conversationType + address.to,
  from: userID,
  nick,
  avatar,
  nameCard: '',
  flow: 'out',
  time: Math.floor(Date.now() / 1000),
  sequence: 0,
  status: 'unSend',
  isRevoked: false,
  isPeerRead: false,
  readReceiptInfo: { isPeerRead: false, readCount: 0, unreadCount: 0 },
})
