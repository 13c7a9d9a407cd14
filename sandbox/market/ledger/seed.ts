import { DAY, type Clock } from '../../clock'
import type { Ledger } from '.'

/** Opening balances: 680 coins for the first account, 10 more for each account down the list. */
export function seedCoins(ledger: Ledger, gamerIds: string[], clock: Clock) {
  clock.past(90 * DAY, () => {
    for (const [index, gamerId] of gamerIds.entries())
      ledger.deposit(gamerId, index ? index * 10_00 : 680_00, { type: '充值', summary: '微信充值' })
  })
}
