import type { InputOf } from '@/api/contract'
import { http } from '@/utils/network/http'
import { session } from './session'

const quiet = { showToast: false }
/** For a request that ends the login itself: its answer counts all the same. */
export const endsLogin = () => ({ ...quiet, ticket: session.userToken() })

/** Login requests. The calling page shows their failures. */
export const loginApi = {
  loginByOneClickToken: (input: InputOf<'POST /passport/loginByOneClickToken'>) =>
    http.post('/passport/loginByOneClickToken', input, quiet),
  loginByPassword: (input: InputOf<'POST /passport/loginByPassword'>) =>
    http.post('/passport/loginByPassword', input, quiet),
  sendLoginSms: (input: InputOf<'POST /passport/sendLoginSms'>) => http.post('/passport/sendLoginSms', input, quiet),
  loginBySmsCode: (input: InputOf<'POST /passport/loginBySmsCode'>) =>
    http.post('/passport/loginBySmsCode', input, quiet),
  setFirstPassword: (input: InputOf<'POST /passport/setFirstPassword'>) =>
    http.post('/passport/setFirstPassword', input, quiet),

  loginByAppWechat: (code: string) => http.post('/passport/loginByAppWechat', { code }, quiet),
  sendAppWxNewUserSms: (tel: string) => http.post('/passport/sendAppWxNewUserSms', { tel }, quiet),
  newAppWxUserBindTel: (input: InputOf<'POST /passport/newAppWxUserBindTel'>) =>
    http.post('/passport/newAppWxUserBindTel', input, quiet),
  sendWxNewUserSms: (input: InputOf<'POST /passport/sendWxNewUserSms'>) =>
    http.post('/passport/sendWxNewUserSms', input, quiet),
  newWxUserBindTel: (input: InputOf<'POST /passport/newWxUserBindTel'>) =>
    http.post('/passport/newWxUserBindTel', input, quiet),

  sendForgetPwdSms: (input: InputOf<'POST /passport/sendForgetPwdSms'>) =>
    http.post('/passport/sendForgetPwdSms', input, quiet),
  checkForgetPwdSms: (input: InputOf<'POST /passport/checkForgetPwdSms'>) =>
    http.post('/passport/checkForgetPwdSms', input, quiet),
  resetForgetPwd: (input: InputOf<'POST /passport/resetForgetPwd'>) =>
    http.post('/passport/resetForgetPwd', input, endsLogin()),

  sendChangePwdSms: () => http.post('/passport/sendChangePwdSms', {}, quiet),
  checkChangePwdSms: (input: InputOf<'POST /passport/checkChangePwdSms'>) =>
    http.post('/passport/checkChangePwdSms', input, quiet),
  changePwdByToken: (input: InputOf<'POST /passport/changePwdByToken'>) =>
    http.post('/passport/changePwdByToken', input, endsLogin()),

  sendCurrentPhoneCode: () => http.post('/passport/sendCurrentPhoneCode', {}, quiet),
  checkCurrentPhoneCode: (input: InputOf<'POST /passport/checkCurrentPhoneCode'>) =>
    http.post('/passport/checkCurrentPhoneCode', input, quiet),
  sendNewPhoneCode: (input: InputOf<'POST /passport/sendNewPhoneCode'>) =>
    http.post('/passport/sendNewPhoneCode', input, quiet),
  bindNewPhone: (input: InputOf<'POST /passport/bindNewPhone'>) => http.post('/passport/bindNewPhone', input, quiet),
}

/** Sends a code to the logged-in account's phone; responds with the message's token. */
export const sendOldTelSms = () => http.get('/gamerCenter/sendOldTelSms', undefined, quiet)
