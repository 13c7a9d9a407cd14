import { launchOptions } from '@shell/app'
import { usePage } from '@shell/pages'
import type { LoginResult } from '@/api/gamer'
import type { Next } from '@/composables/useAction'
import { tabUrls } from '@/config/constants'
import { isLogin, mixConfig } from '@/mixins/basics'
import { useAppStore } from '@/store'
import { keepLogin } from '@/utils/session/keepLogin'
import { loginRedirectUtil, ownPage } from '@/utils/session/loginRedirectUtil'
import { router } from '@/utils/navigation/routerUtil'
import { stepLink } from '@/utils/navigation/stepLink'
import { tool } from '@/utils/tool'
import { isBinding } from './loginTypes'

declare module '@/utils/bus' {
  interface BusEvents {
    login_succ: () => void
  }
}

/** What else counts for where a login leads. */
export interface Circumstances {
  /** An activity page asked for the login. */
  isActivity: boolean
  isDorwaneApp: boolean
  embedded: boolean
  targetPage?: string
}

/** The way on from a checked SMS code: a first password, the page that the login was for, the first-run guide, or back to where it began. */
export function wayAfterCode(
  vide: string,
  { nextStep, isFirstLogin }: LoginResult,
  { isActivity, isDorwaneApp, embedded, targetPage }: Circumstances,
) {
  if (!isBinding(vide) && nextStep) return 'firstPassword'
  if (vide === 'mv' && targetPage) return 'target'
  const isGuided = isFirstLogin && !isActivity && !(vide === 'dwvide' && isDorwaneApp) && !(vide === 'mv' && embedded)
  return isGuided ? 'guide' : 'return'
}

// Nothing of the login stays below: a way back leads into the app.
export const openGuide = () => router.clearTo('/pages/loadpage/loadpage')

/** To the page that asked for the login, else to the user's own. */
export const returnFromLogin = () => {
  if (!loginRedirectUtil.redirectUrl()) router.redirectTo(tabUrls.mine)
}

/** A reload may fall between a login and the way on. Whoever finds a login page like that is led on from there. */
export function resumeLogin() {
  if (isLogin.value && launchOptions.path === usePage().route) returnFromLogin()
}

/** The user's own page; the game's in an edition with one game, or without tabs. */
export const ownHome = () =>
  (mixConfig.onlyShowDefaultGame && mixConfig.defaultGameId) || mixConfig.disableTabbar ? tabUrls.game : tabUrls.mine

function openTarget(url: string) {
  loginRedirectUtil.saveSourceUrl(url)
  returnFromLogin()
}

export function returnToMembers() {
  if (!loginRedirectUtil.redirectUrl()) router.goPathDelay(ownHome(), 'redirectTo')
}

/** Keeps the login that a code has brought, and says where it leads. */
export function afterCode(vide: string, result: LoginResult = {}, targetPage?: string): Next | void {
  const way = wayAfterCode(vide, result, {
    isActivity: tool.isActToLogin(),
    isDorwaneApp: useAppStore().isDorwaneApp,
    embedded: mixConfig.embedded,
    targetPage: ownPage(targetPage),
  })
  if (way === 'firstPassword')
    return { go: () => router.redirectTo(stepLink('/pagesPassport/resetPassword', { sid: result.sessionId })) }
  if (!keepLogin(result, isBinding(vide) ? undefined : 'phone')) return
  const go = {
    target: () => openTarget(targetPage!),
    guide: openGuide,
    return: vide === 'mv' ? returnToMembers : returnFromLogin,
  }[way]
  const say = isBinding(vide) ? undefined : '登录成功'
  return { go, say: vide === 'appwx' ? '绑定成功' : say }
}
