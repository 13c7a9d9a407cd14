import type {
  ChatMessage,
  ChatUser,
  Conversation,
  ConversationState,
  GroupMember,
  MessageContent,
} from '../../src/api/chat'
import { withTrueQuote } from './quotes'
import { conversationIn, groupProfile, lastFor, membershipOf, otherIn, preview, type Message, type Room } from './rooms'

const WITHDRAWN: MessageContent = { type: 'TIMTextElem', payload: { text: '' } }

function lastMessage({ content, time, isRevoked, from }: Message, userID: string): Conversation['lastMessage'] {
  if (!isRevoked) return { ...content, lastTime: time, messageForShow: preview(content) }
  const text = from === userID ? '你撤回了一条消息' : '撤回了一条消息'
  return { type: 'TIMTextElem', payload: { text }, lastTime: time, messageForShow: text }
}

export const stateOf = ({ type, lastMessage, userProfile, groupProfile, ...state }: Conversation): ConversationState =>
  state

/** What devices get of rooms and messages. */
export function createViews(profile: (userID: string) => ChatUser, find: (messageID: string) => Message | undefined) {
  const nameOf = ({ room, from }: Message) => room.memberships.get(from)?.nameCard || profile(from).nick
  return {
    receipt: ({ ID, room, from, readers }: Message) => {
      const others = room.memberships.size - (room.memberships.has(from) ? 1 : 0)
      return {
        messageID: ID,
        conversationID: conversationIn(room, from),
        isPeerRead: !room.group && readers.size > 0,
        readCount: readers.size,
        unreadCount: Math.max(0, others - readers.size),
      }
    },
    message(message: Message, userID: string): ChatMessage {
      const { ID, to, conversationType, needReadReceipt, content, room, from, time, isRevoked } = message
      const { nick, avatar } = profile(from)
      const { isPeerRead, readCount, unreadCount } = this.receipt(message)
      return {
        // A card keeps its content, which determines how its row renders.
        ...(isRevoked && from !== userID && content.type !== 'TIMCustomElem' ? WITHDRAWN : content),
        ID,
        to,
        conversationType,
        needReadReceipt,
        cloudCustomData: withTrueQuote(message, userID, find, nameOf),
        from,
        nick,
        avatar,
        time,
        sequence: message.sequence,
        isRevoked,
        hasRiskContent: message.hasRiskContent,
        isPeerRead,
        conversationID: conversationIn(room, userID),
        nameCard: room.memberships.get(from)?.nameCard ?? '',
        flow: from === userID ? 'out' : 'in',
        status: 'success',
        readReceiptInfo: { isPeerRead, readCount, unreadCount },
      }
    },
    conversation(room: Room, userID: string): Conversation {
      const { unreadCount, messageRemindType, customData, draft, groupAtInfoList } = membershipOf(room, userID)
      const last = lastFor(room, userID)
      return {
        conversationID: conversationIn(room, userID),
        type: room.group ? 'GROUP' : 'C2C',
        unreadCount,
        messageRemindType,
        customData,
        draft,
        groupAtInfoList,
        lastMessage: last && lastMessage(last, userID),
        ...(room.group
          ? { groupProfile: groupProfile(room, userID) }
          : { userProfile: profile(otherIn(room, userID)) }),
      }
    },
    member(room: Room, userID: string): GroupMember {
      const { nameCard, joinTime, memberCustomField } = membershipOf(room, userID)
      return { ...profile(userID), nameCard, joinTime, memberCustomField }
    },
  }
}
