import type { Next } from '@/composables/useAction'
import { isLogin } from '@/mixins/basics'
import { logout } from '@/utils/session/logout'
import { dueMove } from './afterLogin'

/** Changing the password logs out; the user logs in again with the new one. */
export function afterNewPassword(): Next {
  if (isLogin.value) logout()
  return { say: '设置成功', go: dueMove('/pagesPassport/passwordLogin') }
}
