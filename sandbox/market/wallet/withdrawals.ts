import type { HalvenaAccount } from '../../../src/api/payoutAccount'
import type { WithdrawalStatus } from '../../../src/api/withdrawal'
import { DAY } from '../../clock'
import { notFound, Refusal } from '../../reply'
import type { World } from '../../world'
import { checkRealName } from '../eligibility'
import type { Hold } from '../ledger'
import { createLifeCycle, type Stateful, type Transition } from '../lifeCycle'
import { formatCents, type Cents } from '../money'

export interface Withdrawal extends Stateful {
  id: string
  gamerId: string
  state: WithdrawalStatus
  hold: Hold
  account: HalvenaAccount
  createdAt: number
  failReason?: string
}

interface Row extends Transition<Withdrawal> {
  money: 'payOut' | 'back'
}

const table: Row[] = [
  { from: ['PROC'], by: 'staff', action: 'pay', after: DAY, to: 'SUCC', money: 'payOut' },
  { from: ['PROC'], by: 'staff', action: 'fail', to: 'FAIL', money: 'back' },
]

const MINIMUM = 100_00
const pageOf = (id: string) => `/pagesWallet/withdrawalRecordDetail?id=${id}`
const refused = (message: string) => new Refusal('withdraw.refused', message)

export function createWithdrawals(world: World) {
  const { clock, ledger, staff } = world
  const all = new Map<string, Withdrawal>()
  const payoutAccounts = new Map<string, HalvenaAccount>()
  const lifeCycle = createLifeCycle<Withdrawal, Row>(clock, {
    table,
    before: ({ hold }, { money }) => hold[money](),
    announce,
    refusal: () => refused('该提现已处理'),
  })

  function announce({ id, gamerId, state, hold, failReason }: Withdrawal) {
    const { title, outcome } = {
      PROC: { title: '提现申请已提交', outcome: '正在处理，预计24小时内到账' },
      SUCC: { title: '提现成功', outcome: '已扣除税费并打款到Halvena账号' },
      FAIL: { title: '提现失败', outcome: `已退回收入余额${failReason ? `：${failReason}` : ''}` },
    }[state]
    const content = `你申请提现的${formatCents(hold.amount)}元${outcome}。`
    world.notifications.send(gamerId, { notifyType: 'wallet', title, content, url: pageOf(id) })
  }

  /** Newest first. */
  const of = (gamerId: string) => [...all.values()].filter(withdrawal => withdrawal.gamerId === gamerId).reverse()
  const inProgress = (gamerId: string) => of(gamerId).find(({ state }) => state === 'PROC')

  /** Without a `gamerId`, anybody's. */
  function must(id: string, gamerId?: string): Withdrawal {
    const withdrawal = all.get(id)
    if (!withdrawal || (gamerId && gamerId !== withdrawal.gamerId)) throw notFound('提现记录不存在')
    return withdrawal
  }

  function checkAmount(gamerId: string, amount: Cents) {
    if (amount < MINIMUM) throw refused('单笔提现金额不能低于100元')
    if (amount > ledger.income(gamerId)) throw refused('提现金额超过可提现余额')
  }

  staff.register('withdrawal', {
    pay: id => lifeCycle.move(must(id), 'staff', 'pay'),
    fail(id, input) {
      const withdrawal = must(id)
      lifeCycle.move(withdrawal, 'staff', 'fail', () => (withdrawal.failReason = input.text('remark')))
    },
  })

  return {
    all,
    of,
    must,
    inProgress,
    checkAmount,
    payoutAccountOf: (gamerId: string) => payoutAccounts.get(gamerId),

    /** Once; a change goes through customer service. */
    bind(gamerId: string, holder: Omit<HalvenaAccount, 'halvenaId'>) {
      checkRealName(world, gamerId)
      if (payoutAccounts.has(gamerId)) throw refused('若需换绑Halvena账号，请联系客服')
      payoutAccounts.set(gamerId, { ...holder, halvenaId: String(810_001 + payoutAccounts.size) })
    },

    apply(gamerId: string, halvenaId: string, amount: Cents): Withdrawal {
      checkRealName(world, gamerId)
      const account = payoutAccounts.get(gamerId)
      if (account?.halvenaId !== halvenaId) throw refused('请先绑定Halvena账号')
      if (inProgress(gamerId)) throw refused('当前有进行中的提现申请，出现提现结果之前，暂不支持重复提现')
      checkAmount(gamerId, amount)
      const [id, now] = [String(820_001 + all.size), clock.now()]
      const purpose = {
        type: '提现',
        summary: '提现到Halvena账号',
        facts: { 提现单号: id },
        link: { text: '查看提现详情', url: pageOf(id) },
      }
      const hold = ledger.pay(gamerId, amount, purpose, 'income')
      const withdrawal: Withdrawal = { id, gamerId, state: 'PROC', hold, account, createdAt: now, enteredAt: now }
      all.set(id, withdrawal)
      lifeCycle.start(withdrawal)
      announce(withdrawal)
      return withdrawal
    },
  }
}
export type Withdrawals = ReturnType<typeof createWithdrawals>
