import type { BizDetails, IncomeTransaction, SettlementRecord } from '../../../src/api/wallet'
import type { WithdrawalDetail, WithdrawalRecord } from '../../../src/api/withdrawal'
import { formatDateTime, formatMonth } from '../../dates'
import type { BillRow, Purpose, Settlement } from '../../market/ledger'
import { formatCents } from '../../market/money'
import { taxesOn } from '../../market/wallet/tax'
import type { Withdrawal } from '../../market/wallet/withdrawals'

export const toTransaction = ({ id, type, summary, dir, amount, at }: BillRow): IncomeTransaction => ({
  detailsId: id,
  transactionType: type,
  summary,
  dir,
  amount: formatCents(amount),
  createDtStr: formatDateTime(at),
  month: formatMonth(at),
})

export const toBizDetails = ({ summary, facts, link }: Purpose, more: Record<string, string>): BizDetails => ({
  bizInfos: Object.entries({ 说明: summary, ...facts, ...more }).map(([title, value]) => ({ title, value })),
  link,
})

export const toSettlementRecord = ({ id, status, purpose, amount, createdAt }: Settlement): SettlementRecord => ({
  settleId: id,
  month: formatMonth(createdAt),
  status,
  bizDescription: purpose.summary,
  amount: formatCents(amount),
  createDt: formatDateTime(createdAt),
})

export const toWithdrawalRecord = ({ id, state, hold, createdAt }: Withdrawal): WithdrawalRecord => ({
  withdrawId: id,
  month: formatMonth(createdAt),
  status: state,
  requestAmount: formatCents(hold.amount),
  createDt: formatDateTime(createdAt),
})

export function toWithdrawalDetail(withdrawal: Withdrawal): WithdrawalDetail {
  const { state, hold, account, failReason = '' } = withdrawal
  const taxes = taxesOn(hold.amount)
  return {
    ...toWithdrawalRecord(withdrawal),
    ...taxes,
    ...(state === 'SUCC' && { thdActualTax: taxes.taxTotalAmount, thdActualTransfer: taxes.netArrivalAmount }),
    failReason,
    halvenaNo: account.halvenaNo,
    name: account.name,
  }
}
