import type { LoginResult } from './gamer'

interface Tel {
  tel: string
}
/** An entered SMS code and the token of the message that carried it. */
export interface TypedCode extends Tel {
  smsCode: string
  smsToken: string
}
/** A login that still needs a phone number. */
interface Pending {
  sessionId: string
}

export interface PartnerBinding extends TypedCode {
  /** Identifies the login that is waiting for a phone number. */
  registerProof: string
}

/** Sends a code, and replies with the token of that message. */
interface SendCode<Input = Tel> {
  input: Input
  reply: string
}
/** Checks a code, and replies with the proof for the next step. */
interface CheckCode {
  input: TypedCode
  reply: string
}
interface Login<Input> {
  input: Input
  reply: LoginResult
}

export interface PassportApi {
  'POST /passport/loginByOneClickToken': Login<{ code: string }>
  'POST /passport/loginByPassword': Login<Tel & { password: string }>
  'POST /passport/sendLoginSms': SendCode
  'POST /passport/loginBySmsCode': Login<TypedCode>
  'POST /passport/setFirstPassword': Login<Pending & { password: string }>

  'POST /passport/loginByAppWechat': Login<{ code: string }>
  'POST /passport/sendAppWxNewUserSms': SendCode
  'POST /passport/newAppWxUserBindTel': Login<TypedCode & Pending>
  'POST /passport/sendWxNewUserSms': SendCode
  'POST /passport/newWxUserBindTel': Login<TypedCode & Pending>

  'POST /appleLogin/appleLogin': Login<{ identityToken: string }>
  'POST /appleLogin/sendAppleNewUserSms': SendCode
  'POST /appleLogin/newAppleUserBindTel': Login<PartnerBinding>

  'POST /dwLogin/dwLogin': Login<{ code: string }>
  'POST /dwLogin/sendDwNewUserSms': SendCode
  'POST /dwLogin/newDwUserBindTel': Login<PartnerBinding>

  'POST /mvLogin/mvLogin': Login<{ userId: string; ticket: string }>
  'POST /mvLogin/sendMvNewUserSms': SendCode
  'POST /mvLogin/newMvUserBindTel': Login<PartnerBinding>
}

export interface AccountSecurityApi {
  'POST /passport/sendForgetPwdSms': SendCode
  'POST /passport/checkForgetPwdSms': CheckCode
  'POST /passport/resetForgetPwd': { input: Tel & { password: string; resetToken: string } }

  'POST /passport/sendChangePwdSms': { reply: string }
  'POST /passport/checkChangePwdSms': CheckCode
  'POST /passport/changePwdByToken': { input: { password: string; resetToken: string } }

  'POST /passport/sendCurrentPhoneCode': { reply: string }
  'POST /passport/checkCurrentPhoneCode': CheckCode
  /** With the proof of the current phone the first time; a resend goes to the same number. */
  'POST /passport/sendNewPhoneCode': SendCode<Tel & { passToken?: string }>
  'POST /passport/bindNewPhone': { input: TypedCode }

  /** With the proof of the current phone. */
  'POST /gamerCenter/wxUnbindGamer?passToken=:passToken': {}
  'POST /gamerCenter/dwUnbindGamer?passToken=:passToken': {}
}

declare module './contract' {
  interface Endpoints extends PassportApi, AccountSecurityApi {}
}
