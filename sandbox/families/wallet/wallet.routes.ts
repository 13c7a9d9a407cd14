import type { IncomeMonthStat, WalletApi } from '../../../src/api/wallet'
import { formatDateTime, formatMonth } from '../../dates'
import { formatCents, toCoins, type Cents } from '../../market/money'
import { paged } from '../../paging'
import { Envelope, notFound, Refusal } from '../../reply'
import { serve } from '../../routes'
import { settlementRules } from '../../world/texts'
import { toBizDetails, toSettlementRecord, toTransaction } from './rows'

const PAGE_SIZE = 20
const totalOf = (rows: { amount: Cents }[]) => formatCents(rows.reduce((sum, { amount }) => sum + amount, 0))

/** Balances, bills and settlements: all of it is read from the ledger. */
export default serve<WalletApi>(({ world: { ledger, withdrawals } }) => {
  /** An empty direction or month leaves nothing out. */
  function incomeRows(gamerId: string, dir: string, month = '') {
    if (!/^[IO]?$/.test(dir) || !/^(\d{4}-\d\d)?$/.test(month)) throw new Refusal('param.error', '筛选条件不正确')
    return ledger
      .bill(gamerId, 'income')
      .filter(row => (!dir || row.dir === dir) && (!month || formatMonth(row.at) === month))
  }
  const monthStat = (gamerId: string, month: string): IncomeMonthStat => ({
    month,
    income: totalOf(incomeRows(gamerId, 'I', month)),
    output: totalOf(incomeRows(gamerId, 'O', month)),
  })

  return {
    'GET /vcoin/getMyVcoinBalance': ({ me }) => toCoins(ledger.coins(me.gamerId)),

    'GET /vcoin/getMyCurrencyBalance': ({ me: { gamerId } }) => {
      const income = formatCents(ledger.income(gamerId))
      const pending = ledger.settlements(gamerId).filter(({ status }) => status === 'PENDING')
      const withdrawal = withdrawals.inProgress(gamerId)
      return {
        vcoinBalance: { balance: formatCents(ledger.coins(gamerId)) },
        vgoldBalance: { balance: income, withdrawalAmount: income, pendingSettlementAmount: totalOf(pending) },
        withdrawalNote: '满100元可提现',
        withdrawaling: !!withdrawal,
        withdrawalId: withdrawal?.id,
        withdrawalingAmount: withdrawal && formatCents(withdrawal.hold.amount),
        incomeDes: '订单完成后，收入会先计入待结算金额；72小时内没有退款或申诉，即转入收入余额。',
        isFirstWithdrawal: !withdrawals.of(gamerId).length,
      }
    },

    'POST /vcoin/getMyVcoinTransactionDetails': ({ me, input }) =>
      paged(input, ledger.bill(me.gamerId, 'coins'), 'id', toTransaction, PAGE_SIZE),

    'POST /vgold/getMyVgoldTransactionDetails': ({ me, input }) =>
      paged(input, incomeRows(me.gamerId, input.text('dir'), input.text('statDt')), 'id', toTransaction, PAGE_SIZE),

    'POST /vgold/getMyVgoldTransactionTotalAmount': ({ me, input }) =>
      totalOf(incomeRows(me.gamerId, input.text('dir'), input.text('statDt'))),

    'POST /vgold/getMyIncomeDetails': ({ me, input }) => {
      const { data, extra } = paged(input, incomeRows(me.gamerId, input.text('dir')), 'id', toTransaction, PAGE_SIZE)
      const months = [...new Set(data.map(({ month }) => month))]
      return new Envelope({ transactions: data, monthStats: months.map(month => monthStat(me.gamerId, month)) }, extra)
    },

    'GET /vgold/getMyVgoldTransactionDetailById/:id': ({ me, input }) => {
      const row = ledger.bill(me.gamerId, 'income').find(({ id }) => id === input.text('id'))
      if (!row) throw notFound('明细不存在')
      return { ...toTransaction(row), ...toBizDetails(row, { 时间: formatDateTime(row.at), 流水号: row.id }) }
    },

    'POST /vgold/settle/list': ({ me, input }) =>
      paged(input, ledger.settlements(me.gamerId), 'id', toSettlementRecord, PAGE_SIZE),

    'GET /vgold/settle/:settleId/info': ({ me, input }) => {
      const settlement = ledger.settlements(me.gamerId).find(({ id }) => id === input.text('settleId'))
      if (!settlement) throw notFound('结算记录不存在')
      const { status, amount, fee, purpose, createdAt } = settlement
      const facts = {
        订单金额: formatCents(amount + fee),
        服务费: formatCents(fee),
        创建时间: formatDateTime(createdAt),
      }
      return { status, amount: formatCents(amount), ...toBizDetails(purpose, facts) }
    },

    'GET /vgold/settle/config/note': () => settlementRules.content,
  }
})
