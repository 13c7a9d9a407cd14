import { onBackPress } from '@shell/pages'
import type { Handler, Outcome, RunOptions } from '@/composables/useAction'
import { constants } from '@/config/constants'
import { router } from '@/utils/navigation/routerUtil'
import { reLogin } from '@/utils/session/reLogin'
import { session } from '@/utils/session/session'
import { useStep } from './useStep'

/**
 * A step with which the server ends the login, perhaps before it answers. Until then its page can't be left. Without an
 * answer the server is asked whether the login has ended: the login page then opens, below what `outcome` says.
 */
export function useLastStep(outcome: Outcome, loginPage: string = constants.loginUrl) {
  const hadLogin = session.isLogin()
  const step = useStep({
    async changes() {
      if (!hadLogin) return
      await reLogin()
      if (!session.isLogin()) return { go: () => router.clearTo(loginPage) }
    },
  })
  onBackPress(() => step.disabled)
  const finish = <Result>(request: () => Promise<Result>, done: Handler<Result>, options?: RunOptions) =>
    void step.run(request, done, { loading: '', ...options, outcome, endsLogin: true })
  return { step, finish }
}
