import { Refusal } from '../../reply'
import type { World } from '../../world'

const toCents = (amount: number) => Math.round(amount * 100)

export function earn(world: World, gamerId: string, amount: number) {
  const account = world.accounts.get(gamerId)
  if (account) account.coins = toCents(account.coins + amount) / 100
}

export function pay(world: World, gamerId: string, amount: number) {
  if ((world.accounts.get(gamerId)?.coins ?? 0) < amount) throw new Refusal('vcoin.notEnough', '余额不足，请充值')
  earn(world, gamerId, -amount)
}
