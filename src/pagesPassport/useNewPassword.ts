import { useLastStep } from '@/components/accountStep/useLastStep'
import { session } from '@/utils/session/session'
import { loginRedirectUtil } from '@/utils/session/loginRedirectUtil'
import { logout } from '@/utils/session/logout'
import { dueMove } from './afterLogin'

const LOGIN = '/pagesPassport/passwordLogin'
const outcome = {
  done: '密码已修改，请重新登录',
  unsure: '密码可能已经修改。请先用新密码登录，不行再用原来的密码',
}

/** A new password ends every login of the account; the user logs in again with it. */
export function useNewPassword() {
  // The next login must not lead to a page that this one was asked for.
  if (session.isLogin()) loginRedirectUtil.clear()
  const { step, finish } = useLastStep(outcome, LOGIN)
  const replace = (request: () => Promise<unknown>) =>
    finish(request, () => {
      if (session.isLogin()) logout()
      return { say: '设置成功', go: dueMove(LOGIN) }
    })
  return { step, replace }
}
