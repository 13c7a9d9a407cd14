import type { ApiError } from '@/api/common'
import { http } from '@/utils/network/http'
import { session } from './session'

/** Renews a stored login in silence. Only the server's word that it is over ends it; always resolves. */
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
    if ((error as ApiError).code === 'login.expire' && isOurs()) session.clearTicket()
  }
  return true
}
