// @vitest-environment node
import { expect, it } from 'vitest'
import { openSandbox } from '../openSandbox'
import { FIRST, legalIdentityOf } from '../world/accounts'

const TEL = '13800000007'

function openAccount(tel = TEL) {
  const sandbox = openSandbox({ posts: 10 })
  const api = sandbox.player(tel)
  return { ...sandbox, api, read: async () => (await api.get('/gamerCenter/getGamerSettingInfo')).data }
}

it('WeChat can be bound unless it belongs to somebody else or to a deleted account', async () => {
  const { api, logins, read } = openAccount()
  const bind = async (identity: string) => {
    const code = logins.issueCode('wechat', identity)
    return (await api.post('/gamerCenter/wxBindGamer', { code, source: 'APP' })).code
  }
  expect(await bind('wx-ayou')).toBe('identity.bound')
  expect(await bind('wx-left')).toBe('passportUtil.checkIsCancellationByUnionId.accountIsCancellation')
  expect(await read()).toMatchObject({ isConnectWechat: false })
  expect(await bind('wx-new')).toBe('succ')
  expect(await read()).toMatchObject({ isConnectWechat: true, displayWechatNickName: '新来的' })
})

it('unbinding needs the proof of the own phone, once', async () => {
  const { api, player, sms, read } = openAccount(FIRST)
  const prove = async (client: typeof api, tel: string) => {
    const { data: smsToken = '' } = await client.post('/passport/sendCurrentPhoneCode')
    const typed = { tel, smsToken, smsCode: sms.codeFor(tel)! }
    return (await client.post('/passport/checkCurrentPhoneCode', typed)).data!
  }
  const unbind = async (passToken: string) =>
    (await api.post('/gamerCenter/wxUnbindGamer?passToken=:passToken', { passToken })).code
  expect(await unbind(await prove(player(TEL), TEL))).toBe('proof.expired')
  const passToken = await prove(api, FIRST)
  expect(await unbind(passToken)).toBe('succ')
  expect(await unbind(passToken)).toBe('proof.expired')
  expect(await read()).toMatchObject({ isConnectWechat: false, isConnectDw: true })
})

it('a pay password is six digits typed twice; replacing it takes the ID number too', async () => {
  const { api, sms, world, read } = openAccount()
  const { idCardNo } = legalIdentityOf(world.accounts, world.gamerByTel(TEL)!.gamerId)
  async function save(path: 'create' | 'update', changes: object = {}) {
    const { data: smsToken = '' } = await api.get('/payPwd/sendPayPwdSms')
    const form = { smsToken, smsCode: sms.codeFor(TEL)!, pwd: '123456', pwdTwo: '123456', newPwd: '123456', idCard: '' }
    return (await api.send(`POST /payPwd/${path}PayPwd`, { ...form, ...changes })).message
  }
  expect(await save('update', { idCard: idCardNo })).toBe('您还未设置支付密码')
  expect(await save('create', { pwd: '12345', pwdTwo: '12345' })).toBe('请设置6位纯数字密码')
  expect(await save('create', { pwdTwo: '654321' })).toBe('密码不一致,请重新确认')
  expect(await save('create', { smsToken: 'other' })).toBe('请先获取验证码')
  expect(await read()).toMatchObject({ hasPayPwd: false })
  await save('create')
  expect(await read()).toMatchObject({ hasPayPwd: true })
  expect(await save('create')).toBe('您已设置过支付密码')
  expect(await save('update')).toBe('身份证号码与实名信息不一致')
})
