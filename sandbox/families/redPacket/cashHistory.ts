/*
 * Makes cash packets that are already used up. cashHistory decides who sent what to whom and when,
 * and emptied completes each packet so that its amount and quantity agree with its takers.
 */
import { DAY, HOUR, MINUTE, type Clock } from '../../clock'
import { totalOf } from '../../market/shares'
import { people } from '../../world/people'
import { createRandom } from '../../world/random'
import type { ChatPacket } from './redPackets.area'

const TYPES = ['SQ', 'PT', 'GR', 'ZS'] as const

type Essentials = 'redPacketId' | 'type' | 'senderId' | 'sentAt' | 'takers'

/** A cash packet of which nothing is left, for seeds and tests. */
export const emptied = (packet: Pick<ChatPacket, Essentials> & Partial<ChatPacket>): ChatPacket => ({
  currency: 'CASH',
  postscript: '恭喜发财，大吉大利',
  amount: totalOf(packet.takers.map(({ amount }) => amount)),
  quantity: packet.takers.length,
  expiresAt: packet.sentAt + DAY,
  shares: [],
  ...packet,
})

/** Well over a year of cash packets among the first few players, all of them emptied. */
export function cashHistory(clock: Clock): ChatPacket[] {
  // A fixed starting number for the draws, so that the history doesn't hang on chance.
  const random = createRandom(31)
  const friends = people.slice(0, 5).map(({ gamerId }) => gamerId)
  return Array.from({ length: 120 }, (_, i) => {
    const type = TYPES[i % TYPES.length]!
    const senderId = friends[(i + 1) % friends.length]!
    // The square spreads packets thinner the older they are: i = 0 was sent an hour ago, i = 60
    // about 100 days ago and i = 119 about 393 days ago.
    const sentAt = clock.now() - HOUR - Math.round((i / 6) ** 2 * DAY)
    const others = friends.filter(gamerId => gamerId !== senderId)
    const unit = random.one([66, 188, 520, 666, 888, 2000])
    const isForMany = type === 'SQ' || type === 'PT'
    // Amounts are in cents. The fourth taker comes 12 minutes after sending, still before now, as
    // the latest packet is an hour old.
    const takers = random.some(others, isForMany ? others.length : 1).map((gamerId, n) => ({
      gamerId,
      amount: type === 'SQ' ? random.between(1, unit) : unit,
      at: sentAt + (n + 1) * 3 * MINUTE,
    }))
    const receiverId = isForMany ? undefined : takers[0]!.gamerId
    return emptied({ redPacketId: String(90001 + i), type, senderId, receiverId, sentAt, takers })
  })
}
