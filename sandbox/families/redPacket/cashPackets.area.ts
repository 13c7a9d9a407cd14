import type { RedPacketType } from '../../../src/api/redPacket'
import { DAY, HOUR, MINUTE } from '../../clock'
import type { Cents } from '../../market/money'
import type { World } from '../../world'
import { defineArea } from '../../world/area'
import { people } from '../../world/people'
import { createRandom } from '../../world/random'

/** A red packet paid in yuan, outside the ledger of coins. */
export interface CashPacket {
  redPacketId: string
  type: RedPacketType
  senderId: string
  amount: Cents
  sentAt: number
  /** The shares that were taken, at most one for each gamer. */
  takers: { gamerId: string; amount: Cents; at: number }[]
}

const TYPES = ['SQ', 'PT', 'GR', 'ZS'] as const

/** Well over a year of packets among the first few players, all of them emptied. */
function seed({ clock }: World): CashPacket[] {
  const random = createRandom(31)
  const friends = people.slice(0, 5).map(({ gamerId }) => gamerId)
  return Array.from({ length: 120 }, (_, i) => {
    const type = TYPES[i % TYPES.length]!
    const senderId = friends[(i + 1) % friends.length]!
    const sentAt = clock.now() - HOUR - Math.round((i / 6) ** 2 * DAY)
    const others = friends.filter(gamerId => gamerId !== senderId)
    const unit = random.one([66, 188, 520, 666, 888, 2000])
    const takers = random.some(others, type === 'SQ' || type === 'PT' ? others.length : 1).map((gamerId, n) => ({
      gamerId,
      amount: type === 'SQ' ? random.between(1, unit) : unit,
      at: sentAt + (n + 1) * 3 * MINUTE,
    }))
    const amount = takers.reduce((sum, share) => sum + share.amount, 0)
    return { redPacketId: String(90001 + i), type, senderId, amount, sentAt, takers }
  })
}

declare module '../../world/area' {
  interface Areas {
    cashPackets: CashPacket[]
  }
}

export default defineArea('cashPackets', seed)
