import { launchOptions } from '@shell/app'
import { topPage, usePage } from '@shell/pages'
import { tabStorage } from '@shell/storage'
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

/** To the page that asked for the login, else to the user's own. */
export const returnFromLogin = () => {
  if (!loginRedirectUtil.redirectUrl()) router.redirectTo(tabUrls.mine)
}

export const GUIDE = '/pages/loadpage/loadpage'
const DUE = 'loginStepDue'

// Nothing of the login stays below: a way back leads into the app.
const goOn = (url?: string) => (url ? router.clearTo(url) : returnFromLogin())

/**
 * The move from a step that has succeeded, to `url` or else to the page that asked for the login. It is noted at once,
 * because a reload may come while the success is still shown.
 */
export function dueMove(url?: string) {
  tabStorage.set(DUE, { id: topPage()?.id, url })
  return () => goOn(url)
}

/** Makes the move that was due when this page was reloaded; false if there is none. */
export function resumeStep(): boolean {
  const due = tabStorage.get<{ id?: string; url?: string }>(DUE)
  if (due?.id !== usePage().id) return false
  goOn(due.url)
  return true
}

/** The same for a page that logs in, which also leads on whoever starts the app there and is logged in already. */
export function resumeLogin() {
  if (!resumeStep() && isLogin.value && launchOptions.path === usePage().route) returnFromLogin()
}

/** The user's own page; the game's in an edition with one game, or without tabs. */
export const ownHome = () =>
  (mixConfig.onlyShowDefaultGame && mixConfig.defaultGameId) || mixConfig.disableTabbar ? tabUrls.game : tabUrls.mine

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
  if (way === 'target') loginRedirectUtil.saveSourceUrl(targetPage)
  const go = way === 'return' && vide === 'mv' ? returnToMembers : dueMove(way === 'guide' ? GUIDE : undefined)
  const say = isBinding(vide) ? undefined : '登录成功'
  return { go, say: vide === 'appwx' ? '绑定成功' : say }
}
