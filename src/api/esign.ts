import type { Id } from './common'

/** "INIT_START" or "NEED_RESIGN" → "INIT" (being prepared) → "PENDING" (to be signed) → "FINISH" or "FAIL". */
export type EsignStatus = 'INIT_START' | 'NEED_RESIGN' | 'INIT' | 'PENDING' | 'FINISH' | 'FAIL'

export interface EsignFormItem {
  name: string
  type: 'name-readonly' | 'idcard-readonly' | 'tel-readonly' | 'text' | 'textarea' | 'address'
  value?: string
  maxLength?: number
}

export interface EsignInfo {
  esignStatus?: EsignStatus
  /** A page of the signing service's mini program. */
  esignUrl?: string
  essAppId?: string
  /** The id by which the mini program is launched. */
  essOriAppId?: string
  /** The signed contract, a PDF. */
  signFile?: string
  esignFormItemList?: EsignFormItem[]
}

export interface EsignStart {
  templateCode: 'KTPROAGR'
  /** Every item as it was received, with its edited value. */
  formList: EsignFormItem[]
  gameId: Id
}

export interface EsignApi {
  'POST /esign/start': { input: EsignStart }
}

declare module './contract' {
  interface Endpoints extends EsignApi {}
}
