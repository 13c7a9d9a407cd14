import { http } from '@/utils/network/http'
import { readError } from '../network/readError'
import { recheckOpenPage } from './loginGuard'
import { loginRedirectUtil } from './loginRedirectUtil'
import { session } from './session'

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
      loginRedirectUtil.reserve()
      session.clearTicket()
      void recheckOpenPage(isReturning)
    }
  }
  return true
}
