import { randomUUID } from 'node:crypto'
import type { ChatAccount, MessageContent, OutgoingMessage } from '../../src/api/chat'
import type { Notice } from '../notices'
import type { World } from '../world'
import { createEventLog, type Change, type Device } from './eventLog'
import {
  ChatRefusal,
  createViews,
  isVisible,
  newMembership,
  otherIn,
  type Group,
  type Message,
  type Room,
  type Membership,
} from './rooms'
import { seedChat } from './seed'
import { chatUser, createUsers, SYSTEM } from './users'

export const APP_ID = 1_400_000_123

type PostOptions = Partial<
  Pick<Message, 'time' | 'device' | 'onlyFor' | 'hasRiskContent'> &
    Pick<OutgoingMessage, 'ID' | 'needReadReceipt' | 'cloudCustomData'>
>

/** The target of a server message, by gamer id: a one-to-one chat, or a group (without `from`, as the system). */
export type Address = { from: string; to: string } | { from?: string; groupID: string }

export interface SendOptions {
  /** The gamer id of the one member who gets it. */
  onlyFor?: string
}

interface Card {
  businessID: string
}

export const cardContent = <Data extends Card>(card: Data, description: string): MessageContent => ({
  type: 'TIMCustomElem',
  payload: { data: JSON.stringify(card), description, extension: '' },
})

/** The chat service: rooms, messages and their delivery to devices. */
export function createChat(world: World) {
  const signatures = new Map<string, string>()
  const pairs = new Map<string, Room>()
  const groups = new Map<string, Room>()
  /** Ordered by latest message, newest last. */
  const rooms = new Set<Room>()
  const messages = new Map<string, Message>()
  const listeners = new Set<(message: Message) => void>()
  const changeListeners = new Set<(message: Message) => void>()

  /** Chat times are in seconds. */
  const now = () => Math.floor(world.clock.now() / 1000)
  const find = createUsers(world)
  const views = createViews(userID => find(userID) ?? { userID, nick: '', avatar: '' })

  // Areas seed their histories one after another, so the order of `rooms` is only a tie-breaker.
  const lastTime = (room: Room, userID: string) => room.messages.at(-1)?.time ?? room.memberships.get(userID)!.joinTime
  const listOf = (userID: string) =>
    [...rooms]
      .reverse()
      .filter(room => room.memberships.get(userID)?.isListed)
      .sort((a, b) => lastTime(b, userID) - lastTime(a, userID))
  const conversationsOf = (userID: string) => listOf(userID).map(room => views.conversation(room, userID))
  const unreadOf = (userID: string) =>
    listOf(userID).reduce((sum, room) => sum + room.memberships.get(userID)!.unreadCount, 0)

  const events = createEventLog(({ id, userID }, changes) => {
    const about = (kind: string) =>
      [...changes]
        .flatMap(change => (change.startsWith(`${kind}:`) ? (messages.get(change.slice(kind.length + 1)) ?? []) : []))
        .filter(message => isVisible(message, userID))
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
      memberships: new Map([
        [userID, newMembership(now())],
        [other, newMembership(now())],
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

  function createMessage(
    room: Room,
    from: string,
    content: MessageContent,
    { ID = randomUUID(), time = now(), needReadReceipt = false, cloudCustomData = '', ...options }: PostOptions = {},
  ): Message {
    const message: Message = {
      ...options,
      ID,
      content,
      room,
      from,
      time,
      sequence: messages.size + 1,
      needReadReceipt,
      cloudCustomData,
      to: room.group?.groupID ?? otherIn(room, from),
      conversationType: room.group ? 'GROUP' : 'C2C',
      readers: new Set(),
      deletedFor: new Set(),
      isRevoked: false,
    }
    messages.set(ID, message)
    return message
  }

  function post(room: Room, from: string, content: MessageContent, options?: PostOptions): Message {
    const message = createMessage(room, from, content, options)
    room.messages.push(message)
    rooms.delete(room)
    rooms.add(room)
    const isQuiet = from === SYSTEM || content.type === 'TIMGroupTipElem'
    const mentioned = content.type === 'TIMTextElem' ? (content.payload.atUserList ?? []) : []
    for (const [userID, membership] of room.memberships) {
      if (!isVisible(message, userID)) continue
      const changes: Change[] = [`message:${message.ID}`, 'list']
      membership.isListed = true
      if (userID !== from && !isQuiet) {
        membership.unreadCount++
        changes.push('unread')
        if (mentioned.includes(userID))
          membership.groupAtInfoList = [...membership.groupAtInfoList, { from, atTypeArray: [1] }]
        else if (mentioned.includes('ALL'))
          membership.groupAtInfoList = [...membership.groupAtInfoList, { from, atTypeArray: [2] }]
      }
      events.changed(userID, ...changes)
    }
    if (message.device) for (const listener of listeners) listener(message)
    return message
  }

  const tip = (room: Room, text: string, userIDList: string[]) =>
    post(room, SYSTEM, { type: 'TIMGroupTipElem', payload: { text, userIDList } })

  function send(address: Address, content: MessageContent, { onlyFor }: SendOptions = {}): string {
    const from = address.from ? chatUser(address.from) : SYSTEM
    const room = 'groupID' in address ? group(address.groupID) : pair(from, chatUser(address.to))
    return post(room, from, content, { onlyFor: onlyFor && chatUser(onlyFor) }).ID
  }

  /** Changes a message that was sent, for everybody who can see it. */
  function changeMessage(messageID: string, changes: Partial<Pick<Message, 'content' | 'isRevoked'>>) {
    const message = messages.get(messageID)
    if (!message) return
    Object.assign(message, changes)
    for (const userID of message.room.memberships.keys()) events.changed(userID, `modified:${messageID}`, 'list')
    for (const listener of changeListeners) listener(message)
  }

  function removeMember(groupID: string, userID: string) {
    if (group(groupID).memberships.delete(userID)) events.changed(userID, 'list', 'unread')
  }

  const chat = {
    now,
    events,
    views,
    messages,
    find,
    group,
    post,
    tip,
    conversationsOf,
    unreadOf,
    /** False for a group that is gone. */
    isMember: (groupID: string, userID: string) => !!groups.get(groupID)?.memberships.has(userID),
    /** Every group that the user is a member of, also those whose conversation was deleted. */
    groupsOf: (userID: string) =>
      [...groups.values()].filter(room => room.memberships.has(userID)).map(room => room.group!),

    /** Issues the signature with which a gamer logs in to the chat. */
    sign(gamerId: string): string {
      const signature = randomUUID()
      signatures.set(signature, gamerId)
      return signature
    },
    isSigned: (signature: string) => signatures.has(signature),
    /** Authenticates a device. `lastSeq` is the last event it received, when reconnecting. */
    enter(
      { SDKAppID, userID, userSig }: ChatAccount,
      id: string,
      lastSeq: number | undefined,
      send: Device['send'],
    ): Device {
      const gamerId = signatures.get(userSig)
      if (!gamerId || SDKAppID !== APP_ID || userID !== chatUser(gamerId)) throw new ChatRefusal(70003, '聊天签名无效')
      return { id, userID, seq: lastSeq ?? events.latest(userID), send }
    },

    /** Resolves a user's conversation id to its room. */
    room(userID: string, conversationID: string): Room {
      if (conversationID.startsWith('GROUP')) return group(conversationID.slice(5))
      if (conversationID.startsWith('C2C')) return pair(userID, conversationID.slice(3))
      throw new ChatRefusal(2900, '会话不存在')
    },

    // --- For the other services

    /** A system message for a gamer's app; never displayed. */
    notify(gamerId: string, notice: Notice) {
      if (find(chatUser(gamerId))) post(pair(SYSTEM, chatUser(gamerId)), SYSTEM, cardContent(notice, ''))
    },
    /** Returns the message's id. */
    sendText: (address: Address, text: string, options?: SendOptions) =>
      send(address, { type: 'TIMTextElem', payload: { text } }, options),
    /** `description` is the preview in the conversation list. Returns the message's id, for `changeCard`. */
    sendCard: <Data extends Card>(address: Address, card: Data, description: string, options?: SendOptions) =>
      send(address, cardContent(card, description), options),
    /** Merges fields into a card that was sent. */
    changeCard(messageID: string, changes: object) {
      const content = messages.get(messageID)?.content
      if (content?.type !== 'TIMCustomElem') return
      const card = JSON.parse(content.payload.data) as Card
      changeMessage(messageID, { content: cardContent({ ...card, ...changes }, content.payload.description) })
    },
    changeMessage,
    /** Sends the author a read receipt, once. */
    markRead(message: Message, userID: string) {
      const { ID, from, readers } = message
      if (from === userID || readers.has(userID)) return
      readers.add(userID)
      events.changed(from, `receipt:${ID}`)
      for (const listener of changeListeners) listener(message)
    },
    /** For seeds: what was said in the past counts as read by everybody. */
    clearUnread({ memberships }: Room) {
      for (const membership of memberships.values()) membership.unreadCount = 0
    },
    /** Listens for every message sent from a device. */
    listen(listener: (message: Message) => void) {
      listeners.add(listener)
    },
    /** Listens for every message that is read, withdrawn or edited. */
    listenToChanges(listener: (message: Message) => void) {
      changeListeners.add(listener)
    },

    // --- Groups run by the server. Members go by chat user id.

    createGroup({
      members,
      ...profile
    }: Pick<Group, 'groupID' | 'name'> & Partial<Group> & { members: Record<string, Partial<Membership>> }): Room {
      const room: Room = {
        group: { avatar: '', groupCustomField: [], isOpen: false, isMuted: false, isManaged: false, ...profile },
        memberships: new Map(
          Object.entries(members).map(([userID, membership]) => [
            userID,
            newMembership(now(), { isListed: true, ...membership }),
          ]),
        ),
        messages: [],
      }
      groups.set(profile.groupID, room)
      rooms.add(room)
      for (const userID of room.memberships.keys()) events.changed(userID, 'list')
      return room
    },
    /**
     * Updates a group's profile, keeping other custom fields. The tip that members get is not stored in the history, so
     * it never becomes the conversation's last message.
     */
    changeGroup(groupID: string, changes: Partial<Pick<Group, 'name' | 'avatar' | 'groupCustomField'>>) {
      const room = group(groupID)
      const fields = new Map(
        [...room.group!.groupCustomField, ...(changes.groupCustomField ?? [])].map(({ key, value }) => [key, value]),
      )
      Object.assign(room.group!, changes, { groupCustomField: [...fields].map(([key, value]) => ({ key, value })) })
      const { ID } = createMessage(room, SYSTEM, {
        type: 'TIMGroupTipElem',
        payload: { text: '群资料已更新', userIDList: [], newGroupProfile: changes },
      })
      for (const userID of room.memberships.keys()) events.changed(userID, `message:${ID}`, 'list')
    },
    muteGroup(groupID: string, isMuted: boolean) {
      group(groupID).group!.isMuted = isMuted
    },
    /** The new member can read what was said before. */
    addMember(groupID: string, userID: string, membership: Partial<Membership> = {}) {
      const { memberships } = group(groupID)
      if (memberships.has(userID)) return
      memberships.set(userID, newMembership(now(), { isListed: true, ...membership }))
      events.changed(userID, 'list')
    },
    removeMember,
    dissolveGroup(groupID: string) {
      const room = group(groupID)
      for (const userID of room.memberships.keys()) removeMember(groupID, userID)
      groups.delete(groupID)
      rooms.delete(room)
    },
  }
  seedChat(chat)
  return chat
}
export type Chat = ReturnType<typeof createChat>
