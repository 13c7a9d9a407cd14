import type { PostRedPacketInfo, PostRedPacketSetting } from '../../../src/api/post'
import { createRandom } from '../random'

/** Coins that readers of a post win. Money is counted in hundredths. */
export interface RedPacket {
  redPacketId: string
  setting: PostRedPacketSetting
  expiresAt: number
  /** What is left to win. */
  shares: number[]
  /** Who won how much. */
  won: Map<string, number>
}

/** Parts of a sum that add up to it again, each at least 0.01. */
function lucky(total: number, quantity: number, seed: number): number[] {
  const random = createRandom(seed)
  let left = total
  return Array.from({ length: quantity }, (_, i) => {
    const others = quantity - i - 1
    const share = others
      ? random.between(1, Math.max(1, Math.min(left - others, Math.floor((left / (others + 1)) * 2))))
      : left
    left -= share
    return share
  })
}

export function createRedPacket(id: number, setting: PostRedPacketSetting, expiresAt: number): RedPacket {
  const quantity = Number(setting.quantity)
  const cents = Math.round(Number(setting.type === 'PT' ? setting.unitAmount : setting.totalAmount) * 100)
  const shares = setting.type === 'PT' ? Array<number>(quantity).fill(cents) : lucky(cents, quantity, id)
  return { setting, redPacketId: String(id), expiresAt, shares, won: new Map() }
}

export function redPacketStatus({ won, shares, expiresAt }: RedPacket, gamerId?: string): PostRedPacketInfo['status'] {
  if (gamerId && won.has(gamerId)) return 'received'
  if (!shares.length) return 'all_received'
  return expiresAt <= Date.now() ? 'expires' : 'wait_receive'
}

/** The coins that a gamer wins, if any: once each, as long as there are some. */
export function win(packet: RedPacket, gamerId: string): number | undefined {
  if (redPacketStatus(packet, gamerId) !== 'wait_receive') return undefined
  const share = packet.shares.pop()!
  packet.won.set(gamerId, share)
  return share / 100
}
