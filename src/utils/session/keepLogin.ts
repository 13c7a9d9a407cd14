import type { LoginResult } from '@/api/gamer'
import { session, type LoginType } from './session'
import { view } from '@/utils/ui/viewUtil'

/** Stores a login result; one without a token or user counts as failed. */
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
