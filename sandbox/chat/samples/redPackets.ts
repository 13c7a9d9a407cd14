import { DAY, HOUR, MINUTE } from '../../clock'
import { COIN_PACKET, type PacketOrder } from '../../families/redPacket/redPackets.area'
import { toCents } from '../../market/money'
import { totalOf } from '../../market/shares'
import type { World } from '../../world'
import { people, type Gamer } from '../../world/people'
import { picture } from '../../world/random'
import type { Room } from '../rooms'
import { chatUser } from '../users'

type Packet = Omit<Partial<PacketOrder>, 'amount'> & { postscript: string; coins: number; takers?: Gamer[] }

const GROUP = { groupID: 'redPackets', name: '手气红包群' }

/** Red packets in every state: days ago with a friend, and today with another and in a group of all players. */
export function sendRedPackets({ redPackets, chat, clock, ledger }: World, me: Gamer, friend: Gamer) {
  const [sailor, sweet, cat, north, dumpling, wind, deer] = people.slice(1) as [
    Gamer,
    Gamer,
    Gamer,
    Gamer,
    Gamer,
    Gamer,
    Gamer,
  ]

  /** What was taken is in the seeded balances already; the platform pays for the rest. */
  function send(ago: number, sender: Gamer, { coins, takers = [], ...packet }: Packet) {
    clock.past(ago, () => {
      const defaults = { currency: 'V', type: 'GR', quantity: 1, senderId: sender.gamerId } as const
      const sent = redPackets.send({ ...defaults, ...packet, amount: toCents(coins) }, redPackets.newId())
      for (const { gamerId } of takers) {
        clock.advance(MINUTE)
        redPackets.take(sent, gamerId)
      }
      if (sent.currency === 'V') sent.hold = ledger.sponsor(totalOf(sent.shares), COIN_PACKET)
    })
  }
  const to = ({ gamerId: receiverId }: Gamer) => ({ receiverId })

  /** The chat's counters stay as they were. */
  function quietly(room: Room, story: () => void) {
    const counts = [...room.memberships.values()].map(membership => [membership, membership.unreadCount] as const)
    const { length } = room.messages
    story()
    for (const [membership, count] of counts) membership.unreadCount = count
    for (const { from, readers } of room.messages.slice(length))
      for (const userID of room.memberships.keys()) if (userID !== from) readers.add(userID)
  }
  const withMe = ({ gamerId }: Gamer) => chat.room(chatUser(me.gamerId), `C2C${chatUser(gamerId)}`)

  quietly(withMe(friend), () => {
    send(4 * DAY, friend, { ...to(me), postscript: '早起的红包', coins: 1 })
    send(4 * DAY - HOUR, friend, { ...to(me), postscript: '谢谢带飞', coins: 6.6, takers: [me] })
    send(4 * DAY - 2 * HOUR, me, { ...to(friend), postscript: '请你喝奶茶', coins: 15, takers: [friend] })
    send(4 * DAY - 3 * HOUR, me, { ...to(friend), postscript: '比赛加油', coins: 5, currency: 'CASH' })
  })
  quietly(withMe(north), () => {
    send(3 * HOUR, north, { ...to(me), postscript: '皮肤基金', coins: 8.8 })
    send(3 * HOUR - MINUTE, north, { ...to(me), postscript: '恭喜发财，大吉大利', coins: 6.66, currency: 'CASH' })
    send(3 * HOUR - 2 * MINUTE, me, { ...to(north), postscript: '谢谢你帮我找皮肤', coins: 5.2 })
  })

  const members = Object.fromEntries(people.map(({ gamerId }) => [chatUser(gamerId), {}]))
  const room = chat.createGroup({ ...GROUP, avatar: picture('logo', 8, 200, 200), isOpen: true, members })
  const group = { group: GROUP }
  const lucky = { ...group, type: 'SQ' } as const
  quietly(room, () => {
    send(9 * HOUR, cat, { ...lucky, postscript: '手慢无', coins: 6.6, quantity: 3, takers: [sailor, deer, wind] })
    send(8 * HOUR, dumpling, { ...lucky, postscript: '今晚冲分', coins: 66, quantity: 20, takers: [me, deer, wind] })
    send(7 * HOUR, me, { ...group, type: 'PT', postscript: '见者有份', coins: 6, quantity: 3, takers: [sweet] })
    send(6 * HOUR, wind, { ...group, ...to(deer), type: 'ZS', postscript: '给小鹿的', coins: 5.2 })
    send(6 * HOUR - MINUTE, wind, { ...group, ...to(me), type: 'ZS', postscript: '给阿柚的', coins: 5.2 })
    send(5 * HOUR, deer, { ...lucky, postscript: '周末愉快', coins: 8.88, quantity: 5, currency: 'CASH' })
    send(5 * HOUR - MINUTE, sailor, { ...lucky, postscript: '谁是手气王', coins: 20, quantity: 10, takers: [deer] })
  })
}
