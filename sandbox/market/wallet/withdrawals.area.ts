import { DAY } from '../../clock'
import type { World } from '../../world'
import { legalIdentityOf } from '../../world/accounts'
import { defineArea } from '../../world/area'
import { cast } from '../catalogue/seeds/cast'
import { createWithdrawals, type Withdrawals } from './withdrawals'

declare module '../../world/area' {
  interface Areas {
    withdrawals: Withdrawals
  }
}

/** Has enough to withdraw, but neither a payout account nor an earlier withdrawal. */
const FIRST_TIMER = '20034'

/** The seller to try has three months of income, a failed and a paid withdrawal, and enough left for another. */
function seed(withdrawals: Withdrawals, { accounts, clock, ledger, staff }: World) {
  const gamerId = cast.seller
  const reward = (coins: number, summary: string) =>
    ledger.deposit(gamerId, coins * 100, { type: '平台奖励', summary }, 'income')
  const withdraw = (coins: number) =>
    withdrawals.apply(gamerId, withdrawals.payoutAccountOf(gamerId)!.halvenaId, coins * 100)

  clock.past(70 * DAY, () => {
    const { realName, idCardNo } = legalIdentityOf(accounts, gamerId)
    withdrawals.bind(gamerId, { name: realName, halvenaNo: idCardNo })
    reward(300, '新人签约奖励')
    clock.advance(25 * DAY)
    reward(480, '月度好评榜奖励')
    const failed = withdraw(500)
    clock.advance(DAY / 2)
    staff.act('withdrawal', failed.id, 'fail', { remark: 'Halvena账号尚未完成签约' })
    clock.advance(30 * DAY)
    withdraw(500)
    clock.advance(10 * DAY)
    reward(260, '周末接单活动奖励')
  })
  clock.past(25 * DAY, () =>
    ledger.deposit(FIRST_TIMER, 1280_00, { type: '平台奖励', summary: '新人签约奖励' }, 'income'),
  )
}

export default defineArea('withdrawals', world => {
  const withdrawals = createWithdrawals(world)
  seed(withdrawals, world)
  return withdrawals
})
