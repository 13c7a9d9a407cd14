import type { Id } from './common'

export interface HalvenaAccount {
  halvenaId: string
  name: string
  /** The holder's ID number. */
  halvenaNo: string
}

export interface BankcardBank {
  bankName: string
  logo: string
}

export interface Bankcard extends BankcardBank {
  bankcardId: string
  name: string
  bankcardNo: string
}

export type BankcardForm = Pick<Bankcard, 'name' | 'bankcardNo' | 'bankName'> & { bankcardId: Id }

export interface PayoutAccountApi {
  'GET /halvena/getMyHalvena': { reply: HalvenaAccount | null }
  'POST /halvena/gamerBindHalvena': { input: Omit<HalvenaAccount, 'halvenaId'> }

  'GET /bankcard/getBankcardInfos': { reply: BankcardBank[] }
  'GET /bankcard/getMyBankcard': { reply: Bankcard | null }
  'POST /bankcard/createBankcard': { input: BankcardForm }
  'POST /bankcard/updateBankcard': { input: BankcardForm }

  /** Sent as a form, with the temporary ticket as its `Authorization`. */
  'POST /alipay/zfbBindGamer': { input: { authCode: string } }
}

declare module './contract' {
  interface Endpoints extends PayoutAccountApi {}
}
