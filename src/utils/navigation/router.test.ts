import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { providePlugin } from '@shell/container'
import { toast } from '@shell/dialogs'
import * as pages from '@shell/pages'
import { tabStorage } from '@shell/storage'
import { entryPage, pageTable } from '@/app.config'
import { isLoginGo } from '@/mixins/basics'
import { useAppStore } from '@/store'
import { admitLaunch, checkLoginPath, installLoginGuard } from '@/utils/session/loginGuard'
import { loginRedirectUtil } from '@/utils/session/loginRedirectUtil'
import { installComingSoon } from './comingSoon'
import { openScanned } from './qrUtil'
import { router } from './routerUtil'
import { session } from '@/utils/session/session'
import { view } from '@/utils/ui/viewUtil'
import { gate } from '../../../tests/gate'

vi.mock('@/utils/chat/imUtil')

const notFound = vi.fn()
pages.usePages({ table: pageTable, entry: entryPage, load: () => Promise.resolve({ render: () => null }), notFound })
installLoginGuard()
installComingSoon()

const open = () => pages.stack.map(page => page.url)
const settled = () => vi.waitFor(() => pages.enqueueNavigation(async () => {}))
async function go(step: () => void) {
  step()
  await settled()
  await settled()
}

beforeEach(async () => {
  localStorage.clear()
  sessionStorage.clear()
  setActivePinia(createPinia())
  vi.stubGlobal('fetch', () => Promise.resolve(new Response(JSON.stringify({ code: 'succ', data: 'TEMP' }))))
  await pages.reLaunch({ url: '/pages/post/post' })
})

describe('links', () => {
  it.each([
    ['/pagesPost/postDetail?postId=5', ['/pages/post/post', '/pagesPost/postDetail?postId=5']],
    [
      'HTTPS://Veltorix.test/a?b=1&c',
      ['/pages/post/post', '/pagesUtil/webView/index?url=HTTPS%3A%2F%2FVeltorix.test%2Fa%3Fb%3D1%26c'],
    ],
    ['/pages/index/index', ['/pages/index/index']],
    ['/act/summer?a=1', ['/pages/post/post', '/pagesUtil/webView/act?url=%2Fact%2Fsummer%3Fa%3D1']],
    ['/pagesMy/coupon?type=2', ['/pages/post/post', '/pagesPassport/index?returnUrl=%2FpagesMy%2Fcoupon%3Ftype%3D2']],
    ['/pages/mine/mine', ['/pages/post/post', '/pagesPassport/index?returnUrl=%2Fpages%2Fmine%2Fmine']],
    ['/pagesRedpack/VgiveRedpack', ['/pages/post/post', '/pagesRedpack/VgiveRedpack']],
    ['', ['/pages/post/post']],
  ])('%s', async (url, stack) => {
    await go(() => router.navigateTo(url))
    expect(open()).toEqual(stack)
  })

  it('passes a credential to an activity when logged in', async () => {
    session.userToken('t')
    router.navigateTo('/act/summer?a=1')
    await vi.waitFor(() =>
      expect(open()[1]).toBe('/pagesUtil/webView/act?url=%2Fact%2Fsummer%3Fa%3D1%26_velt_auth_code%3DTEMP'),
    )
  })

  it.each([
    ['over the first page', [], '/pagesUtil/webView/act?url=%2Fact%2Fsummer%3F_velt_auth_code%3DTEMP'],
    ['not once the user has gone on', ['/pagesPost/postDetail?postId=5'], '/pagesPost/postDetail?postId=5'],
  ])('opens an activity that starts the app %s', async (_, next, top) => {
    session.userToken('t')
    const { until, release } = gate()
    vi.stubGlobal('fetch', () => until.then(() => new Response(JSON.stringify({ code: 'succ', data: 'TEMP' }))))
    pages.stack.splice(0)
    void pages.reLaunch({ url: '/pages/post/post' })
    router.navigateTo('/act/summer')
    for (const url of next) await pages.navigateTo({ url })
    await settled()
    release()
    await new Promise(done => setTimeout(done))
    await settled()
    expect(open().at(-1)).toBe(top)
  })

  it('launches mini programs, with and without a query', () => {
    const launchMiniProgram = vi.fn(() => Promise.resolve())
    providePlugin('wechat', { launchMiniProgram } as never)
    router.navigateTo('vedazov://pages/a?x=1')
    router.navigateTo('vedazov://pages/b')
    expect(launchMiniProgram.mock.calls.map(([program]: { path: string }[]) => program!.path)).toEqual([
      '/pages/a?x=1',
      '/pages/b',
    ])
    providePlugin('wechat', undefined)
    const toast = vi.spyOn(view, 'showToast')
    router.navigateTo('vedazov://pages/a')
    expect(toast).toHaveBeenCalledWith('请安装微信')
  })

  it('relaunches once when the stack is full', async () => {
    for (let i = 1; i < pages.LIMIT; i++) await pages.navigateTo({ url: `/pagesPost/postDetail?postId=${i}` })
    await go(() => router.navigateTo('/pagesPost/postDetail?postId=new'))
    expect(open()).toEqual(['/pagesPost/postDetail?postId=new'])
  })

  it.each([
    [`${location.origin}/pagesPost/postDetail?postId=5`, '/pagesPost/postDetail?postId=5'],
    ['https://elsewhere.test/a', '/pagesUtil/webView/index?url=https%3A%2F%2Felsewhere.test%2Fa'],
    ['/pagesGame/detail?gameId=1', '/pagesGame/detail?gameId=1'],
    ['x/pagesGame/detail?gameId=7', '/pagesGame/detail?gameId=7'],
  ])('scanned %s', async (text, url) => {
    await go(() => openScanned(text, text.startsWith('x') ? '/pagesGame/detail' : undefined))
    expect(open().at(-1)).toBe(url)
  })
})

describe('the login guard', () => {
  it.each([
    ['/pagesMy/coupon?a=1&b=2', '/pagesPassport/index?returnUrl=%2FpagesMy%2Fcoupon%3Fa%3D1%26b%3D2'],
    ['/pagesWallet/scanAddKf', '/pagesWallet/scanAddKf'],
    ['/pagesWallet/scanAddKf?x=1', '/pagesPassport/index?returnUrl=%2FpagesWallet%2FscanAddKf%3Fx%3D1'],
    ['/pagesPost/postDetail?postId=1', '/pagesPost/postDetail?postId=1'],
  ])('a launch with %s', (url, first) => expect(admitLaunch(url)).toBe(first))

  it('calls back without navigating', async () => {
    const callback = vi.fn()
    await go(() => {
      checkLoginPath('pagesMy/coupon', callback)
    })
    expect([callback.mock.calls, open()]).toEqual([[[false]], ['/pages/post/post']])
  })

  it.each<[string, () => void, (() => void)?]>([
    ['a link', () => router.navigateTo('/pagesMy/coupon')],
    ['a tab', () => router.navigateTo('/pages/mine/mine')],
    ['a like', () => void isLoginGo('current', 0)],
    ['two links', () => router.navigateTo('/pagesMy/coupon'), () => router.navigateTo('/pagesWallet/myIncome')],
  ])('a double tap on %s opens one login page, and so does a later one', async (_name, first, second = first) => {
    pages.pageMounted(pages.topPage()!)
    for (let tries = 0; tries < 2; tries++) {
      first()
      second()
      await new Promise(done => setTimeout(done))
      await settled()
      expect(open()).toEqual(['/pages/post/post', expect.stringContaining('/pagesPassport/index')])
      await pages.navigateBack()
    }
  })

  it('a login that a tap has asked for no longer opens once another page has', async () => {
    pages.pageMounted(pages.topPage()!)
    vi.useFakeTimers()
    isLoginGo()
    await pages.navigateTo({ url: '/pagesPost/postDetail?postId=5' })
    await vi.advanceTimersByTimeAsync(1500)
    await pages.navigateBack()
    vi.useRealTimers()
    await settled()
    expect(open()).toEqual(['/pages/post/post'])
  })

  it('returns to the original page with its exact URL', async () => {
    const url = '/pagesPost/postDetail?postId=5&topic=a%2Bb'
    await pages.navigateTo({ url })
    pages.pageMounted(pages.topPage()!)
    vi.useFakeTimers()
    expect(isLoginGo()).toBe(false)
    await vi.advanceTimersByTimeAsync(1500)
    vi.useRealTimers()
    await settled()
    expect(pages.topPage()!.query.returnUrl).toBe(url)
    loginRedirectUtil.saveSourceUrl(url)
    await go(() => {
      expect(loginRedirectUtil.redirectUrl()).toBe(true)
    })
    expect([open(), loginRedirectUtil.redirectUrl()]).toEqual([[url], false])
  })

  it.each([
    '/pagesPassport/index',
    '/pagesPassport/index?x=1',
    '/pagesPassport/transferPage?authCode=a',
    '//elsewhere.test',
    'https://elsewhere.test',
    'dwclub://a',
  ])('never redirects to %s after a login', url => {
    loginRedirectUtil.saveSourceUrl(url)
    expect(loginRedirectUtil.redirectUrl()).toBe(false)
  })

  it('keeps the return URL until the navigation is done, and skips an activity without a credential', async () => {
    session.userToken('t')
    loginRedirectUtil.saveSourceUrl('/act/summer')
    let fail = () => {}
    vi.stubGlobal(
      'fetch',
      () =>
        new Promise((_, failed) => {
          fail = () => failed(new TypeError('offline'))
        }),
    )
    expect([loginRedirectUtil.redirectUrl(), tabStorage.get('loginRedirectUrl')]).toEqual([true, '/act/summer'])
    await vi.waitFor(() => {
      fail()
      expect(open()).toEqual(['/pages/mine/mine'])
    })
    expect(tabStorage.get('loginRedirectUrl')).toBeUndefined()
  })
})

it('sums the unread counts', () => {
  const store = useAppStore()
  store.setRedNum({ visitorNumber: 1, newFansNumber: 2, replyCommentNumber: 3, thumbsUpMeNumber: 4 })
  store.setImNum(5)
  expect(store.messageNum).toBe(15)
})

it.each([
  ['/pagesGroup/apply?groupId=1', true],
  ['/pagesOrder/userOrderDetail?orderId=1', true],
  ['/pagesOrder/serviceOrderDetail', true],
  ['/pagesOrder/userOrderDetails', false],
])('%s is coming soon: %s', async (url, isComing) => {
  session.userToken('token')
  toast.show = false
  notFound.mockClear()
  await go(() => router.navigateTo(url))
  expect(open()).toEqual(['/pages/post/post'])
  expect(toast.show && toast.title).toBe(isComing && '功能开发中,敬请期待')
  expect(notFound).toHaveBeenCalledTimes(isComing ? 0 : 1)
})

it('a login that such a page asked for ends at home', async () => {
  session.userToken('token')
  await pages.reLaunch({ url: '/pagesPassport/index' })
  loginRedirectUtil.saveSourceUrl('/pagesGroup/apply?groupId=1')
  await go(() => void loginRedirectUtil.redirectUrl())
  expect(open()).toEqual(['/pages/post/post'])
})
