import { newId } from '@shell/ids'
import { plugin } from '@shell/container'
import { copyText, device } from '@shell/device'
import { request } from '@shell/network'
import { tabStorage } from '@shell/storage'
import type { ApiResult } from '@/api/common'
import type { GamerIdentityInfo, IdentityFlags } from '@/api/gamerCenter'
import type { UploadCredentials } from '@/api/upload'
import { config } from '@/config'
import { storeKeys, tabUrls } from '@/config/constants'
import * as format from './format'
import { http } from './network/http'
import { queryText, type Params } from './navigation/link'
import { processError } from './network/processError'
import { readAgain } from './network/readAgain'
import { showFailure } from './network/showFailure'
import { reportError } from './network/http'
import { externalNewPv, newPv } from './network/report'
import { router } from './navigation/routerUtil'
import { sameId } from './sameId'
import { session } from './session/session'
import { view } from './ui/viewUtil'

/** The services that pages reach as `tool`. */
export const tool = {
  ...format,
  processError,
  newPv,
  externalNewPv,
  reportError,

  async getGamerIdentityInfo(flags: IdentityFlags): Promise<ApiResult<GamerIdentityInfo> | undefined> {
    try {
      return await http.post('/gamerCenter/getGamerIdentityInfo', flags)
    } catch (error) {
      showFailure(error)
      return undefined
    }
  },
  /** Short-lived upload credentials. Bypasses `http`, so no toast or loading indicator. */
  async getTicket(scene: string, bzId = '', idName: 'bzId' | 'bzid' = 'bzId'): Promise<UploadCredentials | undefined> {
    const url = `${config.apiUrl}upload/get_upload_credentials?${queryText({ scene, [idName]: bzId })}`
    const headers = { Authorization: session.userToken() }
    const { data } = await readAgain(() => request({ url, headers }))
    return (data as ApiResult<UploadCredentials> | null)?.data
  },

  async copyText(text: string | number | null | undefined, toast = '') {
    if (!text && text !== 0) return view.showToast('复制内容为空')
    if (!(await copyText(String(text)))) return view.showToast('复制失败')
    await view.showToast({ title: toast || '复制成功', icon: 'none', mask: true, duration: toast ? 2200 : 1500 })
  },

  isPrice: (text: string) => /^\d+(\.\d{1,2})?$/.test(text),
  isPositiveInteger: (text: string) => /^[1-9]\d*$/.test(text),
  isSelf: (gamerId: string) => sameId(session.userInfo()?.gamerId, gamerId),
  isActToLogin: () => (tabStorage.get<string>(storeKeys.LOGIN_REDIRECT) ?? '').replace(/%2f/gi, '/').includes('/act/'),
  isIos: () => device.platform === 'ios',
  /** Apple's rules bind the installed app only: an iPhone's browser sells and pays like any other. */
  isIosApp: () => device.appPlatform === 'ios',
  async getWechatCode(): Promise<string> {
    const wechat = plugin('wechat')
    if (!wechat) throw new Error('no WeChat')
    return (await wechat.login()).code
  },

  onPageNotFound({ path }: { path: string }) {
    if (path === '/home') router.clearTo(tabUrls.game)
    else if (path === '/goto/pagesOrder/walletRecharge') router.clearTo('/pagesOrder/walletRecharge?from=kf')
    else router.goHome()
  },

  getUUID: newId,
  /** With `immediate` the first call runs at once, and calls less than `wait` after the one before are dropped; else the last of a burst runs. */
  debounce<Args extends unknown[]>(run: (...args: Args) => void, wait: number, immediate = false) {
    let timer: ReturnType<typeof setTimeout> | undefined
    return (...args: Args) => {
      const first = timer === undefined
      clearTimeout(timer)
      timer = setTimeout(() => {
        timer = undefined
        if (!immediate) run(...args)
      }, wait)
      if (immediate && first) run(...args)
    }
  },

  // --- Reserved names that no code uses

  async isBindDw(gameId = '') {
    try {
      return (await http.postForm('/gamer/checkIsDwGamer', { gameId })).data
    } catch (error) {
      processError(error)
      throw error
    }
  },
  /** Pending counts of the user's service orders. */
  async getTabBarBadge(): Promise<Record<string, number> | null> {
    if (!session.isLogin()) return null
    try {
      return (await http.get('/skillsrvOrder/myReminders', undefined, { showToast: false })).data ?? null
    } catch (error) {
      console.warn('reminders:', error)
      return null
    }
  },
  findTextInMap: (list: { value: unknown; text: string }[], value: unknown) =>
    list.find(one => one.value === value)?.text ?? '',
  jsonToUrlParams: (params: Params) => queryText(params),
  toQueryString(params?: Record<string, unknown> | null): string {
    const pairs = Object.entries(params ?? {}).map(([key, value]) => `${key}=${String(value)}`)
    return pairs.length ? `?${pairs.join('&')}` : ''
  },
  objCopy: <T>(value: T): T => JSON.parse(JSON.stringify(value)) as T,
  navbarHeight: () => 44 + device.statusBarHeight,
  validatePassword: (text: string) => /^\S{6,}$/.test(text),
  isWX: () => false,
  isQQWebView: () => false,
  guid: newId,
}
