import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { storage } from '@shell/storage'
import { storeKeys } from '@/config/constants'
import { tool } from '@/utils/tool'
import { wayAfterCode } from './afterLogin'
import { loginKind } from './loginTypes'

beforeEach(() => setActivePinia(createPinia()))

describe('after the code', () => {
  const quiet = { isActivity: false, isDorwaneApp: false, embedded: false }
  const first = { isFirstLogin: true }
  it.each([
    ['h5', { nextStep: 'setPassword' }, {}, 'firstPassword'],
    ['', first, {}, 'guide'],
    ['', {}, {}, 'return'],
    ['constructor', { nextStep: 'setPassword' }, {}, 'firstPassword'],
    ...['', 'wxvide', 'appwx', 'appapple', 'dwvide', 'mv'].flatMap(vide => [[vide, first, {}, 'guide'], [vide, first, { isActivity: true }, 'return']] as const),
    ['dwvide', first, { isDorwaneApp: true }, 'return'],
    ['appwx', first, { isDorwaneApp: true, embedded: true, targetPage: '/x' }, 'guide'],
    ['mv', first, { embedded: true }, 'return'],
    ['mv', first, { targetPage: '/pagesMy/coupon' }, 'target'],
  ] as const)('%s %o %o: %s', (vide, result, more, way) => {
    expect(wayAfterCode(vide, result, { ...quiet, ...more })).toBe(way)
  })

  it.each([
    ['/act/summer?a=1', true],
    ['/pagesUtil/webView/act?url=%2Fact%2Fsummer', true],
    ['/pagesContract/index', false],
    ['/pagesMy/coupon?name=100%', false],
    [undefined, false],
  ])('the login was for %s; an activity: %s', (url, isActivity) => {
    storage.set(storeKeys.LOGIN_REDIRECT, url)
    expect(tool.isActToLogin()).toBe(isActivity)
  })
})

describe('codes', () => {
  const asked = vi.fn()
  beforeEach(() => {
    asked.mockClear()
    vi.stubGlobal('fetch', (url: string, { body }: RequestInit) => {
      asked(url.split('/api/v2')[1], Object.fromEntries(String(body).startsWith('{') ? Object.entries(JSON.parse(String(body)) as object) : new URLSearchParams(String(body))))
      return Promise.resolve(new Response('{"code":"succ"}'))
    })
  })

  const typed = { tel: '13800000001', smsCode: '1234', smsToken: 's' }
  it.each([
    ['', 'passport/sendLoginSms', 'passport/sendLoginSms', 'passport/loginBySmsCode', {}],
    ['wxvide', 'passport/sendWxNewUserSms', 'passport/sendLoginSms', 'passport/newWxUserBindTel', { sessionId: 'sid' }],
    ['appwx', 'passport/sendAppWxNewUserSms', 'passport/sendAppWxNewUserSms', 'passport/newAppWxUserBindTel', { sessionId: 'sid' }],
    ['dwvide', 'dwLogin/sendDwNewUserSms', 'dwLogin/sendDwNewUserSms', 'dwLogin/newDwUserBindTel', { registerProof: 'sid' }],
    ['appapple', 'appleLogin/sendAppleNewUserSms', 'appleLogin/sendAppleNewUserSms', 'appleLogin/newAppleUserBindTel', { registerProof: 'sid' }],
    ['mv', 'mvLogin/sendMvNewUserSms', 'passport/sendLoginSms', 'mvLogin/newMvUserBindTel', { registerProof: 'sid' }],
  ])('"%s": first sender, resender and check', async (vide, sender, resender, checker, proof) => {
    const { send, resend = send, check } = loginKind(vide)
    await send(typed.tel)
    await resend(typed.tel)
    await check(typed, 'sid')
    expect(asked.mock.calls).toEqual([[`/${sender}`, { tel: typed.tel }], [`/${resender}`, { tel: typed.tel }], [`/${checker}`, { ...typed, ...proof }]])
  })
})
