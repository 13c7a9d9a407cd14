import type { RealNameApi } from '../../../src/api/gamerCenter'
import { dailyAttempts } from '../../attempts'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import { legalIdentityOf } from '../../world/accounts'

const ID_NUMBER = /^[1-9]\d{5}(19|20)\d{2}(\d{2})(\d{2})(\d{3})[\dX]$/

const refuse = (reason: string, message: string) =>
  new Refusal(`realNameAuthService.createGamerRealNameAuth.${reason}`, message)

/** Whether somebody has this number: its date exists, and its sequence counts from 1. */
function isIssued(idCardNo: string) {
  const date = `${idCardNo.slice(6, 10)}-${idCardNo.slice(10, 12)}-${idCardNo.slice(12, 14)}`
  const time = Date.parse(`${date}T00:00:00Z`)
  return !Number.isNaN(time) && new Date(time).toISOString().startsWith(date) && idCardNo.slice(14, 17) !== '000'
}

export default serve<RealNameApi>(({ world: { accounts, clock, closedAccounts } }) => {
  const attempts = dailyAttempts(clock, 5)
  return {
    'GET /gamerCenter/getRealNameAuth': ({ me }) => {
      if (!accounts.get(me.gamerId)!.isRealNameAuthed) return null
      const { realName, idCardNo } = legalIdentityOf(accounts, me.gamerId)
      return { realName, idCardNo: idCardNo.replace(/(?<=.{4}).(?=.{4})/g, '*') }
    },

    'POST /gamerCenter/realNameAuth': ({ me, input }) => {
      const account = accounts.get(me.gamerId)!
      const realName = input.must('realName', '请输入姓名')
      const idCardNo = input.text('idCardNo').toUpperCase()
      if (account.isRealNameAuthed) throw refuse('repeated', '你已完成实名认证')
      if (!ID_NUMBER.test(idCardNo)) throw new Refusal('param.error', '请输入正确的身份证号')
      closedAccounts.mustBeFreePerson(idCardNo)
      if (!attempts.left(me.gamerId)) throw refuse('noAttempts', '今日验证次数已用完，请明天再试')
      if (!isIssued(idCardNo)) throw refuse('authUpperLimit', String(attempts.count(me.gamerId)))
      Object.assign(account, { isRealNameAuthed: true, legalIdentity: { realName, idCardNo } })
    },
  }
})
