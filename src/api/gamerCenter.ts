import type { TypedCode } from './login'

/** In a request, what to check; in the reply, whether it holds. */
export type IdentityFlags = Partial<
  Record<
    | 'isSmrz'
    | 'isConnectZFB'
    | 'isConnectDw'
    | 'isConnectMv'
    | 'isQvp'
    | 'isSign'
    | 'isServiceHousekeeper'
    | 'hasPayPwd',
    boolean
  >
>

export interface GamerIdentityInfo extends IdentityFlags {
  /** The bound phone, in reply to `showTel`. */
  tel?: string
  gamerType?: string
}

export interface GamerSettingInfo {
  tel: string
  isConnectWechat: boolean
  displayWechatNickName: string
  isConnectZFB: boolean
  isConnectDw: boolean
  isConnectMv: boolean
  isSmrz: boolean
  hasPayPwd: boolean
}

export interface RealNameAuthInfo {
  realName: string
  /** Masked in a reply. */
  idCardNo: string
}

export interface RealNameApi {
  'GET /gamerCenter/getRealNameAuth': { reply: RealNameAuthInfo | null }
  'POST /gamerCenter/realNameAuth': { input: RealNameAuthInfo }
}

export interface GamerCenterApi {
  'POST /gamerCenter/getGamerIdentityInfo': { input: IdentityFlags & { showTel?: boolean }; reply: GamerIdentityInfo }
  'GET /gamerCenter/getGamerSettingInfo': { reply: GamerSettingInfo }
  'POST /gamerCenter/dwBindGamer': { input: { code: string } }
  'POST /gamerCenter/wxBindGamer': { input: { code: string; source: 'APP' } }
  /** Sends a code to the account's own phone; replies with the message's token. */
  'GET /gamerCenter/sendOldTelSms': { reply: string }
  'POST /gamerCenter/mvBindGamer': { input: Omit<TypedCode, 'tel'> }
}

declare module './contract' {
  interface Endpoints extends GamerCenterApi, RealNameApi {}
}
