import type { PostRedPacketInfo, PostRedPacketSetting, ThumbsUpResult } from '../../../src/api/post'
import { DAY } from '../../clock'
import type { Hold } from '../../market/ledger'
import { toCents, toCoins, type Cents } from '../../market/money'
import type { World } from '..'
import { createRandom } from '../random'

/** Coins that readers of a post win. */
export interface RedPacket {
  redPacketId: string
  setting: PostRedPacketSetting
  expiresAt: number
  /** What is left to win. */
  shares: Cents[]
  hold: Hold
  /** Who won how much. */
  won: Map<string, Cents>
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

export const RED_PACKET = { type: '动态红包', summary: '动态里的V币红包' }

export function sharesOf(id: number, setting: PostRedPacketSetting): Cents[] {
  const quantity = Number(setting.quantity)
  const cents = toCents(Number(setting.type === 'PT' ? setting.unitAmount : setting.totalAmount))
  return setting.type === 'PT' ? Array<Cents>(quantity).fill(cents) : lucky(cents, quantity, id)
}

export const totalOf = (shares: Cents[]) => shares.reduce((sum, share) => sum + share, 0)

/** Holds the author's coins for a day; what nobody has won by then goes back. */
export function sendRedPacket(
  { clock, ledger }: World,
  gamerId: string,
  id: number,
  setting: PostRedPacketSetting,
): RedPacket {
  const shares = sharesOf(id, setting)
  const hold = ledger.pay(gamerId, totalOf(shares), RED_PACKET)
  const expiresAt = clock.after(DAY, hold.back).due
  return { setting, redPacketId: String(id), expiresAt, shares, hold, won: new Map() }
}

export function redPacketStatus(
  { won, shares, expiresAt }: RedPacket,
  now: number,
  gamerId?: string,
): PostRedPacketInfo['status'] {
  if (gamerId && won.has(gamerId)) return 'received'
  if (!shares.length) return 'all_received'
  return expiresAt <= now ? 'expires' : 'wait_receive'
}

/** Pays a gamer a share and returns it in coins: once each, as long as there are some. */
function win(packet: RedPacket, now: number, gamerId: string): number | undefined {
  if (redPacketStatus(packet, now, gamerId) !== 'wait_receive') return undefined
  const share = packet.shares.pop()!
  packet.won.set(gamerId, share)
  packet.hold.give(gamerId, share)
  return toCoins(share)
}

/** The response fields for what a like ("DZ") or a comment ("PL") wins. */
export function winBy(
  way: PostRedPacketSetting['receiveType'],
  packet: RedPacket | undefined,
  now: number,
  gamerId: string,
): ThumbsUpResult {
  if (packet?.setting.receiveType !== way) return {}
  const amount = win(packet, now, gamerId)
  return amount === undefined ? {} : { openVcoinRedpacketResult: { amount, redPacketId: packet.redPacketId } }
}
