import type { NewPayPassword, PayPasswordApi } from '../../src/api/payPassword'
import { ownCode } from '../logins'
import { Refusal } from '../reply'
import { serve, type Call } from '../routes'
import { sendCode } from '../sms'
import { legalIdentityOf } from '../world/accounts'

const refused = (message: string) => new Refusal('payPwd.refused', message)

/** The six digits that a withdrawal asks for. */
export default serve<PayPasswordApi>(({ world: { accounts }, sms }) => {
  function checkForm({ me, input }: Call<NewPayPassword>) {
    if (!/^\d{6}$/.test(input.text('pwd'))) throw refused('请设置6位纯数字密码')
    if (input.text('pwd') !== input.text('pwdTwo')) throw refused('密码不一致,请重新确认')
    sms.check({ ...ownCode(input), tel: accounts.get(me.gamerId)!.tel }, 'payPassword')
  }

  return {
    'GET /payPwd/sendPayPwdSms': call => sendCode(call, sms, accounts.get(call.me.gamerId)!.tel, 'payPassword'),
    'POST /payPwd/createPayPwd': call => {
      const account = accounts.get(call.me.gamerId)!
      if (account.hasPayPwd) throw refused('您已设置过支付密码')
      checkForm(call)
      account.hasPayPwd = true
    },
    'POST /payPwd/updatePayPwd': call => {
      const { me, input } = call
      const { hasPayPwd, isRealNameAuthed } = accounts.get(me.gamerId)!
      if (!hasPayPwd) throw refused('您还未设置支付密码')
      if (!isRealNameAuthed || input.text('idCard').toUpperCase() !== legalIdentityOf(accounts, me.gamerId).idCardNo)
        throw refused('身份证号码与实名信息不一致')
      if (input.text('newPwd') !== input.text('pwd')) throw refused('密码不一致,请重新确认')
      checkForm(call)
    },
  }
})
