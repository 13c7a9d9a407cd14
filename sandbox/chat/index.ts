import { randomUUID } from 'node:crypto'
import type { ChatAccount, MessageContent, OutgoingMessage } from '../../src/api/chat'
import type { Notice } from '../notices'
import type { World } from '../world'
import { createNews, type Change, type Device } from './news'
import {
  ChatRefusal,
  createViews,
  newSeat,
  now,
  otherIn,
  type Group,
  type Message,
  type Room,
  type Seat,
} from './rooms'
import { seedChat } from './seed'
import { chatUser, createUsers, SYSTEM } from './users'

export const APP_ID = 1_400_000_123

type PostOptions = Partial<
  Pick<Message, 'time' | 'device'> & Pick<OutgoingMessage, 'ID' | 'needReadReceipt' | 'cloudCustomData'>
>

/** The chat service: everybody's rooms, and who has yet to hear of what. */
export function createChat(world: World) {
  const signatures = new Map<string, string>()
  const pairs = new Map<string, Room>()
  const groups = new Map<string, Room>()
  /** The room with the newest message last. */
  const rooms = new Set<Room>()
  const messages = new Map<string, Message>()

  const find = createUsers(world)
  const views = createViews(userID => find(userID) ?? { userID, nick: '', avatar: '' })

  const listOf = (userID: string) => [...rooms].reverse().filter(room => room.seats.get(userID)?.isListed)
  const conversationsOf = (userID: string) => listOf(userID).map(room => views.conversation(room, userID))
  const unreadOf = (userID: string) =>
    listOf(userID).reduce((sum, room) => sum + room.seats.get(userID)!.unreadCount, 0)

  const news = createNews(({ id, userID }, changes) => {
    const about = (kind: string) =>
      [...changes]
        .flatMap(change => (change.startsWith(`${kind}:`) ? (messages.get(change.slice(kind.length + 1)) ?? []) : []))
        .filter(({ deletedFor }) => !deletedFor.has(userID))
    const received = about('message')
      .filter(({ device }) => device !== id)
      .map(message => views.message(message, userID))
    const modified = about('modified').map(message => views.message(message, userID))
    const receipts = about('receipt').map(views.receipt)
    return {
      ...(received.length && { onMessageReceived: received }),
      ...(modified.length && { onMessageModified: modified }),
      ...(receipts.length && { onMessageReadReceiptReceived: receipts }),
      ...(changes.has('list') && { onConversationListUpdated: conversationsOf(userID) }),
      ...(changes.has('unread') && { onTotalUnreadMessageCountUpdated: unreadOf(userID) }),
    }
  })

  function pair(userID: string, other: string): Room {
    const key = [userID, other].sort().join(' ')
    const known = pairs.get(key)
    if (known) return known
    if (!find(other)) throw new ChatRefusal(20003, '用户不存在')
    const room: Room = {
      seats: new Map([
        [userID, newSeat()],
        [other, newSeat()],
      ]),
      messages: [],
    }
    pairs.set(key, room)
    rooms.add(room)
    return room
  }

  function group(groupID: string): Room {
    const room = groups.get(groupID)
    if (!room) throw new ChatRefusal(10010, '群聊不存在')
    return room
  }

  function post(
    room: Room,
    from: string,
    content: MessageContent,
    { ID = randomUUID(), time = now(), device, needReadReceipt = false, cloudCustomData = '' }: PostOptions = {},
  ): Message {
    const message: Message = {
      ID,
      content,
      room,
      from,
      time,
      device,
      needReadReceipt,
      cloudCustomData,
      to: room.group?.groupID ?? otherIn(room, from),
      conversationType: room.group ? 'GROUP' : 'C2C',
      readers: new Set(),
      deletedFor: new Set(),
      isRevoked: false,
    }
    room.messages.push(message)
    messages.set(ID, message)
    rooms.delete(room)
    rooms.add(room)
    const isQuiet = from === SYSTEM || content.type === 'TIMGroupTipElem'
    const called = content.type === 'TIMTextElem' ? (content.payload.atUserList ?? []) : []
    for (const [userID, seat] of room.seats) {
      const changes: Change[] = [`message:${ID}`, 'list']
      seat.isListed = true
      if (userID !== from && !isQuiet) {
        seat.unreadCount++
        changes.push('unread')
        if (called.includes(userID)) seat.groupAtInfoList = [...seat.groupAtInfoList, { from, atTypeArray: [1] }]
        else if (called.includes('ALL')) seat.groupAtInfoList = [...seat.groupAtInfoList, { from, atTypeArray: [2] }]
      }
      news.changed(userID, ...changes)
    }
    return message
  }

  const tip = (room: Room, text: string, userIDList: string[] = [], newGroupProfile?: Partial<Group>) =>
    post(room, SYSTEM, { type: 'TIMGroupTipElem', payload: { text, userIDList, newGroupProfile } })

  const chat = {
    news,
    views,
    messages,
    find,
    group,
    post,
    tip,
    conversationsOf,
    unreadOf,

    /** What a logged-in gamer shows at the chat's door. */
    sign(gamerId: string): string {
      const signature = randomUUID()
      signatures.set(signature, gamerId)
      return signature
    },
    isSigned: (signature: string) => signatures.has(signature),
    /** Lets a device in and answers whose it is. `heard` is the last news it knows, when it was here before. */
    enter(
      { SDKAppID, userID, userSig }: ChatAccount,
      id: string,
      heard: number | undefined,
      send: Device['send'],
    ): Device {
      const gamerId = signatures.get(userSig)
      if (!gamerId || SDKAppID !== APP_ID || userID !== chatUser(gamerId)) throw new ChatRefusal(70003, '聊天签名无效')
      return { id, userID, seq: heard ?? news.latest(userID), send }
    },

    /** The room that a user calls by this conversation id. */
    room(userID: string, conversationID: string): Room {
      if (conversationID.startsWith('GROUP')) return group(conversationID.slice(5))
      if (conversationID.startsWith('C2C')) return pair(userID, conversationID.slice(3))
      throw new ChatRefusal(2900, '会话不存在')
    },

    // --- What the other services do in the chat

    /** A message of the system to a gamer's app; nobody gets to read it. */
    notify(gamerId: string, notice: Notice) {
      if (find(chatUser(gamerId)))
        post(pair(SYSTEM, chatUser(gamerId)), SYSTEM, {
          type: 'TIMCustomElem',
          payload: { data: JSON.stringify(notice), description: '', extension: '' },
        })
    },
    createGroup({
      members,
      ...profile
    }: Pick<Group, 'groupID' | 'name'> & Partial<Group> & { members: Record<string, Partial<Seat>> }): Room {
      const room: Room = {
        group: { avatar: '', groupCustomField: [], isOpen: false, ...profile },
        seats: new Map(Object.entries(members).map(([userID, seat]) => [userID, newSeat({ isListed: true, ...seat })])),
        messages: [],
      }
      groups.set(profile.groupID, room)
      rooms.add(room)
      for (const userID of room.seats.keys()) news.changed(userID, 'list')
      return room
    },
    /** Changes a group's profile and tells its members; custom fields that aren't named stay. */
    changeGroup(groupID: string, changes: Partial<Pick<Group, 'name' | 'avatar' | 'groupCustomField'>>) {
      const room = group(groupID)
      const fields = new Map(
        [...room.group!.groupCustomField, ...(changes.groupCustomField ?? [])].map(({ key, value }) => [key, value]),
      )
      Object.assign(room.group!, changes, { groupCustomField: [...fields].map(([key, value]) => ({ key, value })) })
      return tip(room, '群资料已更新', [], changes)
    },
    /** Changes a message that was sent, for everybody who can see it. */
    changeMessage(messageID: string, changes: Partial<Pick<Message, 'content' | 'isRevoked'>>) {
      const message = messages.get(messageID)
      if (!message) return
      Object.assign(message, changes)
      for (const userID of message.room.seats.keys()) news.changed(userID, `modified:${messageID}`, 'list')
    },
  }
  seedChat(chat)
  return chat
}
export type Chat = ReturnType<typeof createChat>
