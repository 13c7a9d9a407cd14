import type { Family } from '../app'
import { readInput as input } from '../input'
import { mustLogin, ok, Refusal } from '../reply'
import { typedCode } from '../logins'
import { sendCode } from '../sms'
import { identities } from '../world/accounts'

/** What the account is and what it is tied to. */
export const gamerCenter: Family = (api, { world, sms, logins }) => {
  api.post('/gamerCenter/getGamerIdentityInfo', async c => {
    const me = mustLogin(c.get('me'))
    const { ties, isRealNameAuthed = false, hasAlipay = false } = world.accounts.get(me.gamerId)!
    const flags: Record<string, boolean> = {
      isSmrz: isRealNameAuthed,
      isConnectZFB: hasAlipay,
      isConnectDw: !!ties.club,
      isConnectMv: !!ties.member,
      isQvp: !!me.identity,
      isSign: !!me.identity,
    }
    const asked = Object.keys((await input(c)).all)
    return c.json(
      ok({
        ...Object.fromEntries(asked.map(name => [name, flags[name] ?? false])),
        ...(me.identity && { gamerType: 'GR' }),
      }),
    )
  })

  api.get('/gamerCenter/getGamerSettingInfo', c => {
    const {
      tel,
      ties,
      isRealNameAuthed = false,
      hasAlipay = false,
    } = world.accounts.get(mustLogin(c.get('me')).gamerId)!
    return c.json(
      ok({
        tel,
        isConnectWechat: !!ties.wechat,
        displayWechatNickName: identities.wechat.find(({ id }) => id === ties.wechat)?.name ?? '',
        isConnectZFB: hasAlipay,
        isConnectDw: !!ties.club,
        isConnectMv: !!ties.member,
        isSmrz: isRealNameAuthed,
        hasPayPwd: false,
      }),
    )
  })

  api.post('/gamerCenter/dwBindGamer', async c => {
    const me = mustLogin(c.get('me'))
    const club = logins.vouchedBy('club', (await input(c)).text('code'))
    const owner = world.gamerByTie('club', club)
    if (owner && owner !== me) throw new Refusal('dw.bound', '该Dorwane账号已绑定其他用户')
    world.accounts.get(me.gamerId)!.ties.club = club
    return c.json(ok())
  })

  api.get('/gamerCenter/sendOldTelSms', c =>
    sendCode(c, sms, world.accounts.get(mustLogin(c.get('me')).gamerId)!.tel, 'ownPhone'),
  )
  api.post('/gamerCenter/mvBindGamer', async c => {
    const account = world.accounts.get(mustLogin(c.get('me')).gamerId)!
    sms.check({ ...typedCode(await input(c)), tel: account.tel }, 'ownPhone')
    if (account.isNoMember) throw new Refusal('mvOpenIdIsNull', '未找到该手机号的Morvane账号,请先注册Morvane')
    account.ties.member ??= `member-${account.tel}`
    return c.json(ok())
  })
}
