import type {
  ChatFailure,
  Conversation,
  CustomField,
  GroupProfile,
  MessageContent,
  OutgoingMessage,
} from '../../src/api/chat'

/** One member's state in a chat. */
export interface Membership {
  joinTime: number
  nameCard: string
  memberCustomField: CustomField[]
  unreadCount: number
  messageRemindType: Conversation['messageRemindType']
  customData: string
  draft: string
  groupAtInfoList: Conversation['groupAtInfoList']
  /** Shown in the member's conversation list. */
  isListed: boolean
  /** Messages before this index were cleared. */
  begin: number
}

export interface Message extends Omit<OutgoingMessage, 'type' | 'payload'> {
  content: MessageContent
  room: Room
  from: string
  time: number
  sequence: number
  /** The sending device, which needs no event for it. */
  device?: string
  readers: Set<string>
  deletedFor: Set<string>
  /** The one member who gets it; absent for all. */
  onlyFor?: string
  isRevoked: boolean
  hasRiskContent?: boolean
}

export interface Group extends Pick<GroupProfile, 'groupID' | 'name' | 'avatar' | 'groupCustomField'> {
  /** Anybody may come in. */
  isOpen: boolean
  /** Only the server can write. */
  isMuted: boolean
  /** Only the server removes members. */
  isManaged: boolean
}

/** A one-to-one chat or a group. */
export interface Room {
  group?: Group
  memberships: Map<string, Membership>
  messages: Message[]
}

/** Thrown in a handler; the device gets the code and the message. */
export class ChatRefusal extends Error implements ChatFailure {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message)
  }
}

export const newMembership = (joinTime: number, more: Partial<Membership> = {}): Membership => ({
  joinTime,
  nameCard: '',
  memberCustomField: [],
  unreadCount: 0,
  messageRemindType: 'AcceptAndNotify',
  customData: '',
  draft: '',
  groupAtInfoList: [],
  isListed: false,
  begin: 0,
  ...more,
})

export function membershipOf(room: Room, userID: string): Membership {
  const membership = room.memberships.get(userID)
  if (!membership) throw new ChatRefusal(10007, '仅群成员可以操作')
  return membership
}

export const otherIn = (room: Room, userID: string) => [...room.memberships.keys()].find(id => id !== userID) ?? userID
export const conversationIn = (room: Room, userID: string) =>
  room.group ? `GROUP${room.group.groupID}` : `C2C${otherIn(room, userID)}`

export const isAddressedTo = ({ onlyFor }: Message, userID: string) => (onlyFor ?? userID) === userID
export const isVisible = (message: Message, userID: string) =>
  !message.deletedFor.has(userID) && isAddressedTo(message, userID)

/** What a member sees of a room's history, oldest first. */
export const historyFor = (room: Room, userID: string) =>
  room.messages.slice(membershipOf(room, userID).begin).filter(message => isVisible(message, userID))

/** What a member's conversation list shows of a room. */
export function lastFor(room: Room, userID: string): Message | undefined {
  const { begin } = membershipOf(room, userID)
  return room.messages.findLast((message, place) => place >= begin && isVisible(message, userID))
}

const previews: { [Type in MessageContent['type']]?: string } = {
  TIMImageElem: '[图片]',
  TIMSoundElem: '[语音]',
  TIMVideoElem: '[视频]',
  TIMFileElem: '[文件]',
  TIMLocationElem: '[位置]',
  TIMRelayElem: '[聊天记录]',
  TIMFaceElem: '[动画表情]',
  TIMCustomElem: '[自定义消息]',
}
export const preview = (content: MessageContent) =>
  content.type === 'TIMTextElem' || content.type === 'TIMGroupTipElem'
    ? content.payload.text
    : (previews[content.type] ?? '')

export const groupProfile = ({ group, memberships }: Room, userID: string): GroupProfile => {
  const { groupID, name, avatar, groupCustomField } = group!
  return {
    groupID,
    name,
    avatar,
    groupCustomField,
    memberCount: memberships.size,
    selfInfo: { joinTime: memberships.get(userID)?.joinTime ?? 0 },
  }
}
