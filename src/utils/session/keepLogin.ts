import type { LoginResult } from '@/api/gamer'
import { session, type LoginType } from './session'
import { view } from '@/utils/ui/viewUtil'

/** Keeps a login; one without a user is none. */
export function keepLogin({ accessToken, user }: LoginResult = {}, type?: LoginType): boolean {
  if (!accessToken || !user) {
    void view.showToast('登录失败,请重试')
    return false
  }
  session.userToken(accessToken)
  session.userInfo(user)
  if (type) session.loginType(type)
  return true
}
