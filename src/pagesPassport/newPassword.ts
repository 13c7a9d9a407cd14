import type { Next } from '@/composables/useAction'
import { isLogin } from '@/mixins/basics'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'
import { dueMove } from './afterLogin'

/** Changing the password logs out; the user logs in again with the new one. */
export function afterNewPassword(): Next {
  if (isLogin.value) {
    // Sent with the old token; the local logout doesn't wait for the response.
    http.post('/gamer/logout', undefined, { showToast: false }).catch(() => {})
    session.clearTicket()
  }
  return { say: '设置成功', go: dueMove('/pagesPassport/passwordLogin') }
}
