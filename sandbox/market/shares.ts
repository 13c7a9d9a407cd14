import type { World } from '../world'
import { createRandom } from '../world/random'
import type { Cents } from './money'

/** Money in shares, each for another gamer. */
export interface SharedMoney {
  expiresAt: number
  /** What is left to take. */
  shares: Cents[]
  /** Who took how much, in that order. */
  takers: { gamerId: string; amount: Cents; at: number }[]
}

type ShareStatus = 'wait_receive' | 'received' | 'expires' | 'all_received'

export const totalOf = (shares: Cents[]) => shares.reduce((sum, share) => sum + share, 0)

/** Parts of a sum that add up to it again, each at least 0.01. */
export function luckyShares(total: Cents, quantity: number, seed: number): Cents[] {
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

/** As this gamer sees it; without one, as everybody does. */
export function shareStatus({ takers, shares, expiresAt }: SharedMoney, now: number, gamerId?: string): ShareStatus {
  if (gamerId && takers.some(taker => taker.gamerId === gamerId)) return 'received'
  if (!shares.length) return 'all_received'
  return expiresAt <= now ? 'expires' : 'wait_receive'
}

/** Hands a gamer the next share: once each, as long as there are some. The caller pays it out. */
export function takeShare(money: SharedMoney, { clock }: World, gamerId: string): Cents | undefined {
  const at = clock.now()
  if (shareStatus(money, at, gamerId) !== 'wait_receive') return undefined
  const amount = money.shares.pop()!
  money.takers.push({ gamerId, amount, at })
  return amount
}
