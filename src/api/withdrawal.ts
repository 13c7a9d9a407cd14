import type { AmountText, Id, PageQuery } from './common'

export interface TaxDetail {
  /** Value-added tax. */
  varAmount: AmountText
  cityTaxAmount: AmountText
  educationSurchargeAmount: AmountText
  localEducationSurchargeAmount: AmountText
  individualIncomeTaxAmount: AmountText
}

export interface WithdrawalCalc {
  requestAmount: AmountText
  taxTotalAmount: AmountText
  taxDetail: TaxDetail
  netArrivalAmount: AmountText
}

export type WithdrawalStatus = 'PROC' | 'SUCC' | 'FAIL'

export interface WithdrawalRecord {
  withdrawId: string
  month: string
  status: WithdrawalStatus
  requestAmount: AmountText
  createDt: string
}

export interface WithdrawalDetail extends WithdrawalRecord, WithdrawalCalc {
  /** Once it is paid out. */
  thdActualTax?: AmountText
  thdActualTransfer?: AmountText
  failReason: string
  halvenaNo?: string
  name: string
}

export interface WithdrawalApi {
  /** Refuses an amount that cannot be withdrawn, and says why. */
  'POST /withdraw/calc': { input: { amount: string }; reply: WithdrawalCalc }
  'POST /withdraw/apply': { once: true; input: { halvenaId: Id; amount: string }; reply: { withdrawalId: string } }
  'POST /withdraw/list': { input: PageQuery; reply: WithdrawalRecord[] }
  'GET /withdraw/:id/detail': { reply: WithdrawalDetail }
  'GET /vgold/getMyVgoldWithdrawalTotalAmount': { reply: AmountText }
  'GET /clubGame/query/getClubGameList': { reply: { gameId: Id; name: string }[] }
}

declare module './contract' {
  interface Endpoints extends WithdrawalApi {}
}
