import type { MessageContent } from '../../../src/api/chat'
import type { CustomMessageData } from '../../../src/api/chatCards'
import { DAY, MINUTE } from '../../clock'
import type { World } from '../../world'
import { defineArea } from '../../world/area'
import { people } from '../../world/people'
import { chatUser, NEWS } from '../users'
import { invitations, linkCards, notices, serviceCards, type Line } from './cards'
import { sendRedPackets } from './redPackets'
import { face, file, location, mergedRecord, photo, text, video, voice } from './media'

declare module '../../world/area' {
  interface Areas {
    /** The chat user who has exchanged a message of every kind with the first player. */
    chatSamples: { partner: string }
  }
}

const isCard = (said: MessageContent | CustomMessageData) => 'businessID' in said

function seed(world: World) {
  const { chat, clock } = world
  const [me, friend] = [people[0]!, people[12]!]
  const userID = chatUser(me.gamerId)

  /** Adds messages a minute apart, which count as read. */
  function talk(partner: string, ago: number, lines: Line[]) {
    const room = chat.room(userID, `C2C${partner}`)
    const unread = [...room.memberships.values()].map(membership => ({ membership, count: membership.unreadCount }))
    for (const [i, [flow, said, description = '', extension = '']] of lines.entries()) {
      const content: MessageContent = isCard(said)
        ? { type: 'TIMCustomElem', payload: { data: JSON.stringify(said), description, extension } }
        : said
      const [from, to] = flow === 'out' ? [userID, partner] : [partner, userID]
      clock.past(ago - i * MINUTE, () => chat.post(room, from, content).readers.add(to))
    }
    for (const { membership, count } of unread) membership.unreadCount = count
  }

  const partner = chatUser(friend.gamerId)
  talk(partner, 5 * DAY, [
    ['in', text('周六的线下赛，资料都发你')],
    ['in', photo(71, 1600, 900)],
    ['out', photo(72, 600, 2400)],
    ['in', video],
    ['in', voice(6)],
    ['out', voice(2)],
    ['in', file],
    ['in', location],
    ['out', face],
    ['in', mergedRecord(people[5]!, chat.now() - (6 * DAY) / 1000)],
    ...serviceCards(world),
    ...linkCards,
    ...invitations(world, me, friend),
  ])
  talk(NEWS, 3 * DAY, notices(world))
  // The row opens the list of announcements, so it ends on the newest of those.
  talk(NEWS, DAY, [['in', text('周末组队活动：完成三局组队，领限定头像框')]])
  sendRedPackets(world, me, friend)
  return { partner }
}

export default defineArea('chatSamples', seed)
