import type { PageQuery } from './common'

/** Coins with two decimals: "12.50". */
export type Amount = string
/** Money in, money out. */
export type Direction = 'I' | 'O'

export interface CurrencyBalance {
  vcoinBalance?: { balance: Amount }
  vgoldBalance: { balance: Amount; withdrawalAmount: Amount; pendingSettlementAmount: Amount } | null
  withdrawalNote: string
  /** A withdrawal is in progress. */
  withdrawaling: boolean
  withdrawalId?: string
  withdrawalingAmount?: Amount
  incomeDes: string
  isFirstWithdrawal: boolean
}

/** A movement of the coin account. */
export interface Transaction {
  detailsId: string
  transactionType: string
  summary: string
  dir: Direction
  amount: Amount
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
  income: Amount
  output: Amount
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
  amount: Amount
  createDt: string
}

export interface SettlementDetail extends BizDetails {
  status: SettlementStatus
  amount: Amount
}

export interface WalletApi {
  'GET /vcoin/getMyVcoinBalance': { reply: number }
  'GET /vcoin/getMyCurrencyBalance': { reply: CurrencyBalance }
  'POST /vcoin/getMyVcoinTransactionDetails': { input: PageQuery; reply: Transaction[] }

  'POST /vgold/getMyVgoldTransactionDetails': { input: PageQuery & IncomeFilter; reply: IncomeTransaction[] }
  'POST /vgold/getMyVgoldTransactionTotalAmount': { input: IncomeFilter; reply: Amount }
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
