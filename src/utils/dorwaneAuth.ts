import { plugin } from '@shell/container'
import { topPage } from '@shell/pages'
import { storage } from '@shell/storage'
import type { ApiError } from '@/api/common'
import type { LoginResult } from '@/api/gamer'
import { device } from '@shell/device'
import { tabUrls } from '@/config/constants'
import { http } from './http'
import { link } from './link'
import { loginRedirectUtil } from './loginRedirectUtil'
import { processError } from './processError'
import { router } from './routerUtil'
import { session } from './session'
import { view } from './viewUtil'

const TRANSFER = '/pagesPassport/transferPage'
const NOT_INSTALLED = -4

/** Which of the two is under way, for the transfer page. */
const remember = (kind: 'login' | 'auth') => storage.set('dorwane_auth_type', kind)

const explain = (code: string | number) => void view.showToast(code === NOT_INSTALLED ? '未安装DorwaneAPP' : 'Dorwane授权失败')

let loggingIn = false

/** Logs in with a code of the partner club, one at a time. The callback gets the result, or false. */
export async function codeLogin(code: string, callback: (result: LoginResult | false) => void) {
  if (loggingIn) return
  loggingIn = true
  const page = topPage()
  let result: LoginResult | undefined
  try {
    result = (await http.post<LoginResult>('/dwLogin/dwLogin', { code })).data
  } catch (error) {
    const { code: kind, message } = error as ApiError
    if (kind === 'telLogin.login.statusIsFrozen') {
      void view.showToast({ title: message, duration: 2000 })
      setTimeout(() => callback(false), 2500)
      return
    }
    processError(error)
    return callback(false)
  } finally { loggingIn = false }
  if (result?.nextStep) return router.goPathDelay(link('/pagesPassport/mobileNumberVerification', { type: 'dwvide', sid: result.sessionId }), 'redirectTo', undefined, page)
  if (!result?.accessToken || !result.user) {
    void view.showToast('登录失败,请重试')
    return callback(false)
  }
  session.userToken(result.accessToken)
  session.userInfo(result.user)
  callback(result)
}

/** Binds the partner club's account to the one that is logged in. */
export async function codeBinding(code: string, callback?: () => void) {
  try {
    await http.post('/gamerCenter/dwBindGamer', { code })
    void view.showToast('绑定成功~')
    callback?.()
  } catch (error) { processError(error) }
}

/** The partner club's app: logging in with it, binding its account, opening its pages. */
export const dorwaneAuth = {
  login() {
    remember('login')
    const club = plugin('partnerClub')
    if (!club) return explain(NOT_INSTALLED)
    club.login(({ code, data }) => {
      if (code !== 'succ' || !data) return explain(code)
      void codeLogin(data.authCode, result => {
        if (result && !loginRedirectUtil.redirectUrl()) router.clearTo(tabUrls.mine)
      })
    })
  },
  /** With `redirect` the target page does the binding; on iOS it always happens here. */
  auth(target: string, callback?: () => void, redirect = false) {
    remember('auth')
    const club = plugin('partnerClub')
    if (!club) return explain(NOT_INSTALLED)
    club.auth(({ code, data }) => {
      if (code !== 'succ' || !data) return explain(code)
      if (redirect && device.platform !== 'ios') router.redirectTo(link(target, { authCode: data.authCode }))
      else void codeBinding(data.authCode, callback)
    })
  },
  /** A code that the club's app left behind. */
  getLastAuthCode() {
    plugin('partnerClub')?.getLastAuthCode(({ code, data }) => {
      if (code === 'succ' && data) router.redirectTo(link(TRANSFER, { authCode: data }))
    })
  },
  openDwPage(url: string) {
    const club = plugin('partnerClub')
    if (club) club.openDwPage(url)
    else explain(NOT_INSTALLED)
  },
  isDorwane: async () => false,
  async silenceLogin(callback?: (done: boolean) => void) { if (!await dorwaneAuth.isDorwane()) callback?.(false) },
  main() {},
}
