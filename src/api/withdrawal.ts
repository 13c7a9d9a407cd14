import type { Id, PageQuery } from './common'
import type { Amount } from './wallet'

export interface TaxDetail {
  /** Value-added tax. */
  varAmount: Amount
  cityTaxAmount: Amount
  educationSurchargeAmount: Amount
  localEducationSurchargeAmount: Amount
  individualIncomeTaxAmount: Amount
}

export interface WithdrawalCalc {
  requestAmount: Amount
  taxTotalAmount: Amount
  taxDetail: TaxDetail
  netArrivalAmount: Amount
}

export type WithdrawalStatus = 'PROC' | 'SUCC' | 'FAIL'

export interface WithdrawalRecord {
  withdrawId: string
  month: string
  status: WithdrawalStatus
  requestAmount: Amount
  createDt: string
}

export interface WithdrawalDetail extends WithdrawalRecord, WithdrawalCalc {
  /** Once it is paid out. */
  thdActualTax?: Amount
  thdActualTransfer?: Amount
  failReason: string
  halvenaNo?: string
  name: string
}

export interface WithdrawalApi {
  /** Refuses an amount that cannot be withdrawn, and says why. */
  'POST /withdraw/calc': { input: { amount: string }; reply: WithdrawalCalc }
  'POST /withdraw/apply': { input: { halvenaId: Id; amount: string }; reply: { withdrawalId: string } }
  'POST /withdraw/list': { input: PageQuery; reply: WithdrawalRecord[] }
  'GET /withdraw/:id/detail': { reply: WithdrawalDetail }
  'GET /vgold/getMyVgoldWithdrawalTotalAmount': { reply: Amount }
  'GET /clubGame/query/getClubGameList': { reply: { gameId: Id; name: string }[] }
}

declare module './contract' {
  interface Endpoints extends WithdrawalApi {}
}
