import { device } from '@shell/device'
import { http } from '@/utils/network/http'
import { isUnanswered } from '@/utils/network/readError'
import { withQuery } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { showFailure } from '@/utils/network/showFailure'
import { view } from '@/utils/ui/viewUtil'
import { getLastAuthCode, loginWithClub, openDwPage, requestAuthCode, stopAwaiting } from './clubApp'

/** Hands in a one-time code of the club. Nothing is awaited after it. */
export function clubLogin(code: string) {
  stopAwaiting()
  return http.post('/dwLogin/dwLogin', { code }, { showToast: false })
}
export function clubBinding(code: string) {
  stopAwaiting()
  return http.post('/gamerCenter/dwBindGamer', { code }, { showToast: false })
}

/** Binds the partner club's account to the one that is logged in. */
async function codeBinding(code: string, callback?: () => void) {
  view.showLoading()
  try {
    await clubBinding(code)
    void view.showToast('绑定成功~')
    callback?.()
  } catch (error) {
    showFailure(error)
    if (isUnanswered(error)) callback?.() // it may be done all the same, and the callers read again
  }
}

/** The partner club's app: logging in with it, binding its account, opening its pages. */
export const dorwaneAuth = {
  login: loginWithClub,
  /** With `redirect` the target page does the binding; on iOS it always happens here. */
  auth(target: string, callback?: () => void, redirect = false) {
    requestAuthCode('auth', code => {
      if (redirect && device.platform !== 'ios') router.redirectTo(withQuery(target, { authCode: code }))
      else void codeBinding(code, callback)
    })
  },
  getLastAuthCode,
  openDwPage,
  isDorwane: async () => false,
  async silenceLogin(callback?: (done: boolean) => void) {
    if (!(await dorwaneAuth.isDorwane())) callback?.(false)
  },
  main() {},
}
