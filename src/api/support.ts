import type { Id } from './common'
import type { RedNumInfo } from './gamer'

export interface CustomerService {
  type: string
  gamerId: Id
  nickName: string
  avatar: string
  sex?: string
  intro?: string
  gamerExpLevelIco?: string
  /** A gamer on duty who is the caller. */
  isSelf?: boolean
}

export interface SupportApi {
  'GET /notify/getMyUnReadMsgNotify': { reply: RedNumInfo }
  /** Whether the picture was taken down. */
  'POST /ugc/image/check': { input: { imgUrl: string }; reply: boolean }
  'POST /customerService/queryCustomerServices': { input: { type: string; gameId?: string }; reply: CustomerService[] }
  /** Customer service's contact code for a scene. A visitor sends a WeChat login code. */
  'POST /qrcode/getQrcode': {
    input: { sceneCode: 'CZKF' | 'GRDWXJ' | 'GLDWXJ' | ''; code: string }
    reply: { qrcodeImg: string }
  }
  /** Each version of the reply is empty unless it is newer than the caller's. */
  'POST /appVersion/lastVersion': {
    input: { platform: 'android' | 'ios'; appVersion: number; wgtVersion: number }
    reply: { version: string; wgt_version: string }
  }
}

declare module './contract' {
  interface Endpoints extends SupportApi {}
}
