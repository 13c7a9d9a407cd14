import { enqueueNavigation, stack, whenOnTop } from '@shell/pages'
import { http } from '@/utils/network/http'
import { readError } from '../network/readError'
import { checkLoginPath } from './loginGuard'
import { session } from './session'

/** A slow response finds pages open that were admitted with the stored login. Each is checked when it is shown. */
const guardOpenPages = () =>
  enqueueNavigation(async () => {
    for (const page of stack) whenOnTop(page, () => checkLoginPath(page.url.slice(1)))
  })

/** Renews the stored login silently. Only "login.expire" ends it; never rejects. */
export async function reLogin(): Promise<true> {
  const { generation } = session
  const isOurs = () => session.generation === generation
  try {
    const { data } = await http.get('/gamer/reLogin?:now', { now: Date.now() }, { showToast: false })
    if (data?.accessToken && data.user && isOurs()) {
      session.renewToken(data.accessToken)
      session.userInfo(data.user)
    }
  } catch (error) {
    if (readError(error).code === 'login.expire' && isOurs()) {
      session.clearTicket()
      void guardOpenPages()
    }
  }
  return true
}
