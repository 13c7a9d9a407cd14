// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { openSandbox } from './openSandbox'
import { digestOf } from './sessions'
import { FIRST, PASSWORD } from './world/accounts'

const NEW = '13900000001'
const MINUTE = 60_000

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'] })
})
afterEach(() => {
  vi.useRealTimers()
})

test('a new number chooses a password, is greeted once, and then logs in with it', async () => {
  const { caller, sms } = openSandbox()
  const api = caller()
  const { data: smsToken = '' } = await api.post('/passport/sendLoginSms', { tel: NEW })
  const login = await api.post('/passport/loginBySmsCode', { tel: NEW, smsToken, smsCode: sms.codeFor(NEW)! })
  expect(login.data).toEqual({ nextStep: 'setPassword', sessionId: expect.any(String) })

  expect(
    await api.post('/passport/setFirstPassword', { sessionId: login.data!.sessionId!, password: 'a b' }),
  ).toMatchObject({
    code: 'password.error',
  })
  const { data } = await api.post('/passport/setFirstPassword', {
    sessionId: login.data!.sessionId!,
    password: 'secret1',
  })
  expect(data).toMatchObject({ isFirstLogin: true, user: { username: NEW } })
  expect(await caller(data!.accessToken).get('/gamer/reLogin?:now', { now: 1 })).toMatchObject({
    code: 'succ',
    data: { user: { username: NEW } },
  })

  expect((await api.post('/passport/loginByPassword', { tel: NEW, password: 'secret1' })).data).toMatchObject({
    isFirstLogin: false,
  })
  expect(await api.post('/passport/loginByPassword', { tel: NEW, password: 'secret2' })).toMatchObject({
    code: 'password.wrong',
  })
})

test('codes: two wrong ones and the right one, a used, an old and a foreign one, and the sixth wrong one', async () => {
  const { caller, sms } = openSandbox()
  const api = caller()
  const send = async (tel = FIRST) => (await api.post('/passport/sendLoginSms', { tel })).data!
  const enter = async (smsToken: string, smsCode: string, tel = FIRST) =>
    (await api.post('/passport/loginBySmsCode', { tel, smsToken, smsCode })).code
  const wrong = () => (sms.codeFor(FIRST) === '0000' ? '0001' : '0000')

  const first = await send()
  expect([await enter(first, wrong()), await enter(first, wrong()), await enter(first, sms.codeFor(FIRST)!)]).toEqual([
    'sms.wrong',
    'sms.wrong',
    'succ',
  ])
  expect(await enter(first, sms.codeFor(FIRST)!)).toBe('sms.used')

  const old = await send()
  expect(await enter(old, sms.codeFor(FIRST)!, '13800000002')).toBe('sms.unknown')
  vi.setSystemTime(Date.now() + 6 * MINUTE)
  expect(await enter(old, sms.codeFor(FIRST)!)).toBe('sms.expired')

  const guessed = await send()
  const codes = []
  for (let i = 0; i < 6; i++) codes.push(await enter(guessed, wrong()))
  expect(codes).toEqual([...Array<string>(5).fill('sms.wrong'), 'sms.locked'])
  expect(await enter(guessed, sms.codeFor(FIRST)!)).toBe('sms.locked')
})

test.each([
  ['13800000036', 'telLogin.login.statusIsFrozen'],
  ['13900000009', 'passportUtil.checkIsCancellationByTel.accountIsCancellation'],
  ['1380000', 'tel.error'],
])('%s may not log in: %s', async (tel, code) => {
  expect(await openSandbox().caller().post('/passport/loginByPassword', { tel, password: PASSWORD })).toMatchObject({
    code,
    message: expect.any(String),
  })
})

test('an unknown WeChat login binds a phone, unless that phone has a WeChat already', async () => {
  const { caller, sms, logins, world } = openSandbox()
  const api = caller()
  expect(
    (await api.post('/passport/loginByAppWechat', { code: logins.issueCode('wechat', 'wx-ayou') })).data,
  ).toMatchObject({
    user: { username: FIRST },
  })
  expect(await api.post('/passport/loginByAppWechat', { code: logins.issueCode('wechat', 'wx-left') })).toMatchObject({
    code: 'passportUtil.checkIsCancellationByUnionId.accountIsCancellation',
  })

  const { data } = await api.post('/passport/loginByAppWechat', { code: logins.issueCode('wechat', 'wx-new') })
  expect(data).toMatchObject({ nextStep: 'bindPhone' })
  expect(await api.post('/passport/sendAppWxNewUserSms', { tel: '13800000037' })).toMatchObject({ code: 'tel.bound' })

  const { data: smsToken = '' } = await api.post('/passport/sendAppWxNewUserSms', { tel: '13800000005' })
  const bound = await api.post('/passport/newAppWxUserBindTel', {
    tel: '13800000005',
    smsToken,
    smsCode: sms.codeFor('13800000005')!,
    sessionId: data!.sessionId!,
  })
  expect(bound.data).toMatchObject({ user: { gamerId: world.gamerByTel('13800000005')!.gamerId }, isFirstLogin: false })
  expect(
    (await api.post('/passport/loginByAppWechat', { code: logins.issueCode('wechat', 'wx-new') })).data,
  ).toMatchObject({
    user: { username: '13800000005' },
  })
})

test('a forgotten password: the reset token works once, and old sessions end', async () => {
  const { caller, sms, player } = openSandbox()
  const api = caller()
  const before = player(FIRST)
  const { data: smsToken = '' } = await api.post('/passport/sendForgetPwdSms', { tel: FIRST })
  const { data: resetToken = '' } = await api.post('/passport/checkForgetPwdSms', {
    tel: FIRST,
    smsToken,
    smsCode: sms.codeFor(FIRST)!,
  })
  expect(
    await api.post('/passport/resetForgetPwd', { tel: '13800000002', password: 'stolen1', resetToken }),
  ).toMatchObject({
    code: 'proof.expired',
  })
  expect(await api.post('/passport/resetForgetPwd', { tel: FIRST, password: 'another1', resetToken })).toMatchObject({
    code: 'proof.expired',
  })

  const again = (await api.post('/passport/sendForgetPwdSms', { tel: FIRST })).data!
  const proof = (
    await api.post('/passport/checkForgetPwdSms', { tel: FIRST, smsToken: again, smsCode: sms.codeFor(FIRST)! })
  ).data!
  expect(
    await api.post('/passport/resetForgetPwd', { tel: FIRST, password: 'another1', resetToken: proof }),
  ).toMatchObject({
    code: 'succ',
  })
  expect(await before.get('/gamer/reLogin?:now', { now: 1 })).toMatchObject({ code: 'login.expire' })
  expect(await api.post('/passport/loginByPassword', { tel: FIRST, password: 'another1' })).toMatchObject({
    code: 'succ',
  })
})

test('a new phone needs the old one first', async () => {
  const { caller, sms, sessions, world } = openSandbox()
  const me = world.gamerByTel(FIRST)!
  const api = caller(sessions.open(me))
  expect(await api.post('/passport/sendNewPhoneCode', { tel: NEW })).toMatchObject({ code: 'proof.expired' })
  const { data: own = '' } = await api.post('/passport/sendCurrentPhoneCode')
  const { data: passToken = '' } = await api.post('/passport/checkCurrentPhoneCode', {
    tel: FIRST,
    smsToken: own,
    smsCode: sms.codeFor(FIRST)!,
  })
  expect(await api.post('/passport/sendNewPhoneCode', { tel: '13800000002', passToken })).toMatchObject({
    code: 'tel.bound',
  })
  expect(await api.post('/passport/sendNewPhoneCode', { tel: NEW, passToken })).toMatchObject({ code: 'succ' })
  const { data: smsToken = '' } = await api.post('/passport/sendNewPhoneCode', { tel: NEW })
  expect(await api.post('/passport/bindNewPhone', { tel: NEW, smsToken, smsCode: sms.codeFor(NEW)! })).toMatchObject({
    code: 'succ',
  })
  expect(world.gamerByTel(NEW)).toBe(me)
})

test('a login elsewhere ends the first session and notifies its app', async () => {
  const { caller, sessions, world } = openSandbox()
  const me = world.gamerByTel(FIRST)!
  const first = sessions.open(me)
  const received = vi.fn()
  world.notices.listen(received)
  const { data } = await caller().post('/passport/loginByPassword', { tel: FIRST, password: PASSWORD })
  expect(received).toHaveBeenCalledExactlyOnceWith(me.gamerId, {
    businessID: 'loginNofity',
    token: digestOf(data!.accessToken!),
    containerType: 'APP',
  })
  expect(await caller(first).get('/auth/getTempCredential')).toMatchObject({ code: 'invalidticket' })
})

test('a day-old session gets a fresh token; the old one ends when that has arrived, after pending requests', async () => {
  const { app, sessions, world } = openSandbox()
  const token = sessions.open(world.gamerByTel(FIRST)!)
  const request = (authorization: string) => app.request('/api/v2/gamer/reLogin', { headers: { authorization } })
  expect((await request(token)).headers.get('refresh_access_token')).toBeNull()
  vi.setSystemTime(Date.now() + 25 * 60 * MINUTE)
  const fresh = (await request(token)).headers.get('refresh_access_token')!
  vi.setSystemTime(Date.now() + 2 * MINUTE)
  const again = await request(token)
  expect(again.headers.get('refresh_access_token')).toBe(fresh)
  expect(await again.json()).toMatchObject({ data: { accessToken: fresh } })

  expect(await (await request(fresh)).json()).toMatchObject({ code: 'succ' })
  expect(await (await request(token)).json()).toMatchObject({ code: 'succ' })
  vi.setSystemTime(Date.now() + 2 * MINUTE)
  expect(await (await request(token)).json()).toMatchObject({ code: 'login.expire' })
})

test('a new password ends the chats of all earlier logins', async () => {
  const { as, caller, sms, world } = openSandbox()
  const { gamerId } = world.gamerByTel(FIRST)!
  const { data: chat } = await as(gamerId).get('/im/genUserSig')
  expect(world.chat.isSigned(chat!.userSig)).toBe(true)
  const api = caller()
  const { data: smsToken = '' } = await api.post('/passport/sendForgetPwdSms', { tel: FIRST })
  const typed = { tel: FIRST, smsToken, smsCode: sms.codeFor(FIRST)! }
  const { data: resetToken = '' } = await api.post('/passport/checkForgetPwdSms', typed)
  await api.post('/passport/resetForgetPwd', { tel: FIRST, resetToken, password: 'secret1' })
  expect(world.chat.isSigned(chat!.userSig)).toBe(false)
})

test('a chat ends when its login runs out, not with the first of its tokens', async () => {
  const { caller, sessions, world } = openSandbox()
  const token = sessions.open(world.gamerByTel(FIRST)!)
  const { data: chat } = await caller(token).get('/im/genUserSig')
  const days = (count: number) => world.clock.advance(count * 24 * 60 * MINUTE)
  days(2)
  await caller(sessions.renewed(token)).get('/im/genUserSig')
  days(29)
  expect(world.chat.isSigned(chat!.userSig)).toBe(true)
  days(2)
  expect(world.chat.isSigned(chat!.userSig)).toBe(false)
})

test('nobody can guess the way into an account', async () => {
  const api = openSandbox().caller()
  const codes = async (times: number, work: () => Promise<{ code: string }>) => {
    const all = []
    for (let n = 0; n < times; n++) all.push((await work()).code)
    return [...new Set(all)]
  }
  const login = (tel: string, password: string) => api.post('/passport/loginByPassword', { tel, password })
  expect(await codes(12, () => login(FIRST, 'wrong1'))).toEqual(['password.wrong', 'password.tooManyWrong'])
  expect((await login(FIRST, PASSWORD)).code).toBe('password.tooManyWrong')
  expect((await login('13800000002', PASSWORD)).code).toBe('succ')

  const guess = async () => {
    const { code, data: smsToken = '' } = await api.post('/passport/sendLoginSms', { tel: FIRST })
    return code === 'succ' ? api.post('/passport/loginBySmsCode', { tel: FIRST, smsToken, smsCode: 'none' }) : { code }
  }
  expect(await codes(22, guess)).toEqual(['sms.wrong', 'sms.tooMany'])
})
