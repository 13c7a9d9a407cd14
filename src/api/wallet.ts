import type { AmountText, PageQuery } from './common'

/** Money in, money out. */
export type Direction = 'I' | 'O'

export interface CurrencyBalance {
  vcoinBalance?: { balance: AmountText }
  vgoldBalance: { balance: AmountText; withdrawalAmount: AmountText; pendingSettlementAmount: AmountText } | null
  withdrawalNote: string
  /** A withdrawal is in progress. */
  withdrawaling: boolean
  withdrawalId?: string
  withdrawalingAmount?: AmountText
  incomeDes: string
  isFirstWithdrawal: boolean
}

/** A movement of the coin account. */
export interface Transaction {
  detailsId: string
  transactionType: string
  summary: string
  dir: Direction
  amount: AmountText
  createDtStr: string
}

/** The business behind a movement or a settlement. */
export interface BizDetails {
  bizInfos: { title: string; value: string }[]
  link?: { text: string; url: string }
}

export interface IncomeTransaction extends Transaction {
  /** "2025-03". */
  month: string
}

export interface IncomeMonthStat {
  month: string
  income: AmountText
  output: AmountText
}

/** Empty fields mean all months, both directions. */
export interface IncomeFilter {
  statDt?: string
  dir?: Direction | ''
}

export type SettlementStatus = 'PENDING' | 'FINISH' | 'STOP'

export interface SettlementRecord {
  settleId: string
  month: string
  status: SettlementStatus
  bizDescription: string
  amount: AmountText
  createDt: string
}

export interface SettlementDetail extends BizDetails {
  status: SettlementStatus
  amount: AmountText
}

export interface WalletApi {
  'GET /vcoin/getMyVcoinBalance': { reply: number }
  'GET /vcoin/getMyCurrencyBalance': { reply: CurrencyBalance }
  'POST /vcoin/getMyVcoinTransactionDetails': { input: PageQuery; reply: Transaction[] }

  'POST /vgold/getMyVgoldTransactionDetails': { input: PageQuery & IncomeFilter; reply: IncomeTransaction[] }
  'POST /vgold/getMyVgoldTransactionTotalAmount': { input: IncomeFilter; reply: AmountText }
  'POST /vgold/getMyIncomeDetails': {
    input: PageQuery & Pick<IncomeFilter, 'dir'>
    reply: { transactions: IncomeTransaction[]; monthStats: IncomeMonthStat[] }
  }
  'GET /vgold/getMyVgoldTransactionDetailById/:id': { reply: IncomeTransaction & BizDetails }

  'POST /vgold/settle/list': { input: PageQuery; reply: SettlementRecord[] }
  'GET /vgold/settle/:settleId/info': { reply: SettlementDetail }
  /** An announcement for sellers, as HTML. */
  'GET /vgold/settle/config/note': { reply: string }
}

declare module './contract' {
  interface Endpoints extends WalletApi {}
}
