import type { IncomeTransaction, SettlementStatus } from '@/api/wallet'
import type { WithdrawalStatus } from '@/api/withdrawal'
import { formatNumberthousand } from '@/utils/format'

export const NOT_FOUND = '未查询到数据'

// Partial, because the server may know more states than this version of the app.
export const withdrawalStatusText: Partial<Record<WithdrawalStatus, string>> = {
  PROC: '提现中',
  SUCC: '提现成功',
  FAIL: '提现失败（已退回）',
}

export const settlementStatusText: Partial<Record<SettlementStatus, string>> = {
  PENDING: '待结算',
  FINISH: '已结算',
  STOP: '结算未通过',
}

export const signedAmount = ({ dir, amount }: IncomeTransaction) =>
  (dir === 'O' ? '-' : '+') + formatNumberthousand(amount)

export const yuan = (amount: string | undefined) => `¥ ${formatNumberthousand(amount)}`
