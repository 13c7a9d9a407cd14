import type { Next } from '@/composables/useAction'
import { isLogin } from '@/mixins/basics'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'
import { dueMove } from './afterLogin'

/** A changed password ends the login; the new one opens the next. */
export function afterNewPassword(): Next {
  if (isLogin.value) {
    // It goes out with the old login, whose end on this phone waits for no answer.
    http.post('/gamer/logout', undefined, { showToast: false }).catch(() => {})
    session.clearTicket()
  }
  return { say: '设置成功', go: dueMove('/pagesPassport/passwordLogin') }
}
