import type { ApiResult } from './common'
import type { LoginResult } from './gamer'

interface Tel {
  tel: string
}
/** The code that somebody typed, and the token that names the message it came with. */
export interface TypedCode extends Tel {
  smsCode: string
  smsToken: string
}
/** A login that still needs a phone number. */
interface Pending {
  sessionId: string
}

type Post = <Data>(path: string, body: object) => Promise<ApiResult<Data>>

/**
 * The requests of the login and account-security pages: where each one goes, what it sends, what it answers.
 * Whatever sends a code answers with the token of that message; a check answers with the proof for the next step.
 */
export const loginOperations = (post: Post) => ({
  loginByOneClickToken: (ask: { code: string }) => post<LoginResult>('/passport/loginByOneClickToken', ask),
  loginByPassword: (ask: Tel & { password: string }) => post<LoginResult>('/passport/loginByPassword', ask),
  sendLoginSms: (ask: Tel) => post<string>('/passport/sendLoginSms', ask),
  loginBySmsCode: (ask: TypedCode) => post<LoginResult>('/passport/loginBySmsCode', ask),
  setFirstPassword: (ask: Pending & { password: string }) => post<LoginResult>('/passport/setFirstPassword', ask),

  loginByAppWechat: (code: string) => post<LoginResult>('/passport/loginByAppWechat', { code }),
  sendAppWxNewUserSms: (tel: string) => post<string>('/passport/sendAppWxNewUserSms', { tel }),
  newAppWxUserBindTel: (ask: TypedCode & Pending) => post<LoginResult>('/passport/newAppWxUserBindTel', ask),
  sendWxNewUserSms: (ask: Tel) => post<string>('/passport/sendWxNewUserSms', ask),
  newWxUserBindTel: (ask: TypedCode & Pending) => post<LoginResult>('/passport/newWxUserBindTel', ask),

  sendForgetPwdSms: (ask: Tel) => post<string>('/passport/sendForgetPwdSms', ask),
  checkForgetPwdSms: (ask: TypedCode) => post<string>('/passport/checkForgetPwdSms', ask),
  resetForgetPwd: (ask: Tel & { password: string; resetToken: string }) => post<void>('/passport/resetForgetPwd', ask),

  sendChangePwdSms: () => post<string>('/passport/sendChangePwdSms', {}),
  checkChangePwdSms: (ask: TypedCode) => post<string>('/passport/checkChangePwdSms', ask),
  changePwdByToken: (ask: { password: string; resetToken: string }) => post<void>('/passport/changePwdByToken', ask),

  sendCurrentPhoneCode: () => post<string>('/passport/sendCurrentPhoneCode', {}),
  checkCurrentPhoneCode: (ask: TypedCode) => post<string>('/passport/checkCurrentPhoneCode', ask),
  /** With the proof of the current phone the first time; a resend goes to the same number. */
  sendNewPhoneCode: (ask: Tel & { passToken?: string }) => post<string>('/passport/sendNewPhoneCode', ask),
  bindNewPhone: (ask: TypedCode) => post<void>('/passport/bindNewPhone', ask),
})
