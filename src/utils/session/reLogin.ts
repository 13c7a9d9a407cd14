import { http } from '@/utils/network/http'
import { readError } from '../network/readError'
import { leaveOpenPages } from './loginGuard'
import { loginRedirectUtil } from './loginRedirectUtil'
import { session } from './session'

/** Renews the stored login silently. Only "login.expire" ends it; never rejects. */
export async function reLogin(): Promise<true> {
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
      void leaveOpenPages()
    }
  }
  return true
}
