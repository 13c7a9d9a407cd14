import type { MessageContent } from '../../src/api/chat'
import type { EventLog } from './eventLog'
import { ChatRefusal, newMembership, type Group, type Membership, type Message, type Room } from './rooms'
import { SYSTEM } from './users'

interface Service {
  /** Of both kinds; the groups are added to them. */
  rooms: Set<Room>
  events: EventLog
  now: () => number
  createMessage: (room: Room, from: string, content: MessageContent) => Message
}

/** The groups, which the server runs. Members go by chat user id. */
export function createGroups({ rooms, events, now, createMessage }: Service) {
  const groups = new Map<string, Room>()

  function group(groupID: string): Room {
    const room = groups.get(groupID)
    if (!room) throw new ChatRefusal(10010, '群聊不存在')
    return room
  }

  /** Each member's row tells how many there are. */
  function tellMembers(groupID: string) {
    for (const userID of group(groupID).memberships.keys()) events.changed(userID, `conversation:GROUP${groupID}`)
  }

  function removeMember(groupID: string, userID: string) {
    if (!group(groupID).memberships.delete(userID)) return
    events.changed(userID, `conversation:GROUP${groupID}`, 'unread')
    tellMembers(groupID)
  }

  return {
    group,
    removeMember,
    /** False for a group that is gone. */
    isMember: (groupID: string, userID: string) => !!groups.get(groupID)?.memberships.has(userID),
    /** Every group that the user is a member of, also those whose conversation was deleted. */
    groupsOf: (userID: string) =>
      [...groups.values()].filter(room => room.memberships.has(userID)).map(room => room.group!),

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
      tellMembers(profile.groupID)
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
      for (const userID of room.memberships.keys()) events.changed(userID, `message:${ID}`)
      tellMembers(groupID)
    },
    muteGroup(groupID: string, isMuted: boolean) {
      group(groupID).group!.isMuted = isMuted
    },
    /** The new member can read what was said before. */
    addMember(groupID: string, userID: string, membership: Partial<Membership> = {}) {
      const { memberships } = group(groupID)
      if (memberships.has(userID)) return
      memberships.set(userID, newMembership(now(), { isListed: true, ...membership }))
      tellMembers(groupID)
    },
    dissolveGroup(groupID: string) {
      const room = group(groupID)
      for (const userID of room.memberships.keys()) removeMember(groupID, userID)
      groups.delete(groupID)
      rooms.delete(room)
    },
  }
}
