import { enqueueNavigation, type Page, stack, whenOnTop } from '@shell/pages'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { readError } from '../network/readError'
import { checkLoginPath } from './loginGuard'
import { session } from './session'

/** Pages that the ended login had admitted are checked again, each when it is shown. */
const guardOpenPages = (isReturning: boolean) =>
  enqueueNavigation(async () => {
    const check = ({ url }: Page) =>
      checkLoginPath(url.slice(1), mayOpen => mayOpen || router.goLoginPage(isReturning ? url : undefined))
    for (const page of stack) whenOnTop(page, () => check(page))
  })

/**
 * Renews the stored login silently. Only "login.expire" ends it; never rejects. With `isReturning`, the next login leads
 * back to the open page. That is for the start of the app: later, the next user may be another.
 */
export async function reLogin({ isReturning = false } = {}): Promise<true> {
  try {
    const { data } = await http.get('/gamer/reLogin?:now', { now: Date.now() }, { showToast: false })
    if (data?.accessToken && data.user) {
      session.renewToken(data.accessToken)
      session.userInfo(data.user)
    }
  } catch (error) {
    if (readError(error).code === 'login.expire') {
      session.clearTicket()
      void guardOpenPages(isReturning)
    }
  }
  return true
}
