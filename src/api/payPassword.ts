export interface NewPayPassword {
  smsCode: string
  smsToken: string
  pwd: string
  /** The same once more. */
  pwdTwo: string
  /** Only to replace a password: the ID number of the account's verified owner. */
  idCard: string
}

export interface PayPasswordApi {
  /** Sends a code to the account's own phone; replies with the message's token. */
  'GET /payPwd/sendPayPwdSms': { reply: string }
  'POST /payPwd/createPayPwd': { input: NewPayPassword }
  'POST /payPwd/updatePayPwd': { input: NewPayPassword & { newPwd: string } }
}

declare module './contract' {
  interface Endpoints extends PayPasswordApi {}
}
