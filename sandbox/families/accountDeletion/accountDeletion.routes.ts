import type { AccountDeletionApi } from '../../../src/api/accountDeletion'
import { MINUTE } from '../../clock'
import { ownCode } from '../../logins'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import { sendCode } from '../../sms'

const VERIFIED_TIME = 10 * MINUTE

export default serve<AccountDeletionApi>(({ world, sessions, sms, logins }) => {
  const { accounts, clock, closedAccounts, kf } = world
  /** Until when a gamer who has entered the code may delete the account. */
  const verifiedUntil = new Map<string, number>()

  return {
    'POST /accountCancellation/checkCancellationQuals': ({ me }) => closedAccounts.obstaclesOf(me.gamerId),

    'GET /accountCancellation/sendCancellationSms': call => {
      const tel = logins.mustTel(call.input)
      if (tel !== accounts.get(call.me.gamerId)!.tel) throw new Refusal('tel.error', '请输入当前账号绑定的手机号')
      return sendCode(call, sms, tel, 'deletion')
    },
    'POST /accountCancellation/checkCancellationSms': ({ me, input }) => {
      sms.check({ ...ownCode(input), tel: accounts.get(me.gamerId)!.tel }, 'deletion')
      verifiedUntil.set(me.gamerId, clock.now() + VERIFIED_TIME)
    },
    'POST /accountCancellation/cancellation': ({ me }) => {
      if (kf.butlers.some(({ kfId }) => kfId === me.gamerId))
        throw new Refusal('cancellation.refused', '客服账号不能注销')
      if ((verifiedUntil.get(me.gamerId) ?? 0) <= clock.now())
        throw new Refusal('proof.expired', '验证已过期,请重新获取验证码')
      if (Object.values(closedAccounts.obstaclesOf(me.gamerId)).includes(true))
        throw new Refusal('cancellation.refused', '您有进行中的订单,暂不能注销账号')
      verifiedUntil.delete(me.gamerId)
      closedAccounts.close(me)
      sessions.closeAll(me.gamerId)
    },
  }
})
