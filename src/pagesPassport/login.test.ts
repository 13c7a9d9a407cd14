import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { providePlugin, type OneClickPlugin } from '@shell/container'
import { device } from '@shell/device'
import { tabStorage } from '@shell/storage'
import { storeKeys } from '@/config/constants'
import { router } from '@/utils/navigation/routerUtil'
import { tool } from '@/utils/tool'
import { stepAfterCode } from './afterLogin'
import { loginKind } from './loginTypes'
import { useLoginMethods } from './useLoginMethods'
import type { Step } from '@/components/accountStep/useStep'

beforeEach(() => setActivePinia(createPinia()))

describe('after the code', () => {
  const quiet = { isActivity: false, isDorwaneApp: false, embedded: false }
  const first = { isFirstLogin: true }
  it.each([
    ['h5', { nextStep: 'setPassword' }, {}, 'firstPassword'],
    ['', first, {}, 'guide'],
    ['', {}, {}, 'return'],
    ['constructor', { nextStep: 'setPassword' }, {}, 'firstPassword'],
    ...['', 'wxvide', 'appwx', 'appapple', 'dwvide', 'mv'].flatMap(
      vide =>
        [
          [vide, first, {}, 'guide'],
          [vide, first, { isActivity: true }, 'return'],
        ] as const,
    ),
    ['dwvide', first, { isDorwaneApp: true }, 'return'],
    ['appwx', first, { isDorwaneApp: true, embedded: true, targetPage: '/x' }, 'guide'],
    ['mv', first, { embedded: true }, 'return'],
    ['mv', first, { targetPage: '/pagesMy/coupon' }, 'target'],
  ] as const)('%s %o %o: %s', (vide, result, more, way) => {
    expect(stepAfterCode(vide, result, { ...quiet, ...more })).toBe(way)
  })

  it.each([
    ['/act/summer?a=1', true],
    ['/pagesUtil/webView/act?url=%2Fact%2Fsummer', true],
    ['/pagesContract/index', false],
    ['/pagesMy/coupon?name=100%', false],
    [undefined, false],
  ])('the login was for %s; an activity: %s', (url, isActivity) => {
    tabStorage.set(storeKeys.LOGIN_REDIRECT, url)
    expect(tool.isActToLogin()).toBe(isActivity)
  })
})

describe('codes', () => {
  const requested = vi.fn()
  beforeEach(() => {
    requested.mockClear()
    vi.stubGlobal('fetch', (url: string, { body }: RequestInit) => {
      requested(
        url.split('/api/v2')[1],
        Object.fromEntries(
          String(body).startsWith('{')
            ? Object.entries(JSON.parse(String(body)) as object)
            : new URLSearchParams(String(body)),
        ),
      )
      return Promise.resolve(new Response('{"code":"succ"}'))
    })
  })

  const typed = { tel: '13800000001', smsCode: '1234', smsToken: 's' }
  it.each([
    ['', 'passport/sendLoginSms', 'passport/sendLoginSms', 'passport/loginBySmsCode', {}],
    ['wxvide', 'passport/sendWxNewUserSms', 'passport/sendLoginSms', 'passport/newWxUserBindTel', { sessionId: 'sid' }],
    [
      'appwx',
      'passport/sendAppWxNewUserSms',
      'passport/sendAppWxNewUserSms',
      'passport/newAppWxUserBindTel',
      { sessionId: 'sid' },
    ],
    [
      'dwvide',
      'dwLogin/sendDwNewUserSms',
      'dwLogin/sendDwNewUserSms',
      'dwLogin/newDwUserBindTel',
      { registerProof: 'sid' },
    ],
    [
      'appapple',
      'appleLogin/sendAppleNewUserSms',
      'appleLogin/sendAppleNewUserSms',
      'appleLogin/newAppleUserBindTel',
      { registerProof: 'sid' },
    ],
    ['mv', 'mvLogin/sendMvNewUserSms', 'passport/sendLoginSms', 'mvLogin/newMvUserBindTel', { registerProof: 'sid' }],
  ])('"%s": first sender, resender and check', async (vide, sender, resender, checker, proof) => {
    const { send, resend = send, check } = loginKind(vide)
    await send(typed.tel)
    await resend(typed.tel)
    await check(typed, 'sid')
    expect(requested.mock.calls).toEqual([
      [`/${sender}`, { tel: typed.tel }],
      [`/${resender}`, { tel: typed.tel }],
      [`/${checker}`, { ...typed, ...proof }],
    ])
  })
})

describe('other apps', () => {
  const run = vi.fn()
  const methods = () => useLoginMethods({ run } as unknown as Step)
  const opened = vi.spyOn(router, 'navigateTo').mockImplementation(() => {})
  beforeEach(() => {
    run.mockClear()
    opened.mockClear()
  })

  const PHONE = '/pagesPassport/mobileNumberVerification'
  it.each([
    ['the service fails', ['600002'], [], { open: PHONE }],
    ['its page is left for another way', ['600001'], ['700001'], { open: PHONE }],
    ['its page is left by the arrow', ['600001'], ['700000'], {}],
    ['it fails after its page was up', ['600001', '600015'], [], {}],
    ['it has the number', ['600001', '600000'], [], { login: true }],
  ])('one-click login: %s', (_, results, events, { open, login = false }: { open?: string; login?: boolean }) => {
    const getLoginToken: OneClickPlugin['getLoginToken'] = (_time, _page, result, event) => {
      for (const resultCode of results) result({ resultCode, ...(resultCode === '600000' && { token: 'T' }) })
      for (const resultCode of events) event({ resultCode })
    }
    providePlugin('oneClick', { getLoginToken, setAuthSDKInfo() {}, accelerateLoginPage() {}, quitLoginPage() {} })
    methods().start('phone')
    expect(opened.mock.calls).toEqual(open ? [[open]] : [])
    expect(run).toHaveBeenCalledTimes(login ? 1 : 0)
  })

  it('ignores a tap within a second of the last start, without extending that second', () => {
    vi.useFakeTimers()
    providePlugin('oneClick', undefined)
    const { start } = methods()
    for (let i = 0; i < 5; i++, vi.advanceTimersByTime(400)) start('phone')
    vi.useRealTimers()
    expect(opened).toHaveBeenCalledTimes(2)
  })

  it.each([
    ['android', -8, true],
    ['ios', -1002, true],
    ['android', -2, false],
    ['android', undefined, true],
  ] as const)('WeChat on %s fails with %s; missing: %s', async (platform, code, missing) => {
    device.platform = platform
    providePlugin('wechat', code && ({ login: () => Promise.reject({ code }) } as never))
    const { notWeChart, start } = methods()
    start('wx')
    await Promise.resolve().then(() => {})
    expect(notWeChart.value).toBe(missing)
    expect(run).not.toHaveBeenCalled()
  })
})
