import { computed, reactive } from 'vue'
import { onBackPress, topPage, usePage } from '@shell/pages'
import type { ApiError } from '@/api/common'
import { useAction, type Handler, type RunOptions } from '@/composables/useAction'
import { tellFailure } from '@/utils/network/tellFailure'
import { view } from '@/utils/ui/viewUtil'

/** Refusals that take longer to read than a toast lasts. */
const TO_READ = [
  'passportUtil.checkIsCancellationByTel.accountIsCancellation',
  'passportUtil.checkIsCancellationByUnionId.accountIsCancellation',
  'telLogin.login.statusIsFrozen',
]

/** `useAction` for the login and account security pages: long refusals go to a notice, and the way back is held. */
export function useStep() {
  const page = usePage()
  const action = useAction()
  // Nobody gets lost between a success and the place it leads to.
  onBackPress(() => action.leaving)

  const step = reactive({
    disabled: computed(() => action.busy),
    /** The message that stays until it is closed. */
    showDestroy: false,
    showDestroyMsg: '',
    closeNotice() {
      step.showDestroy = false
    },

    fail(error: unknown) {
      const { code = '', message = '' } = (error ?? {}) as Partial<ApiError>
      view.hideLoading()
      if (TO_READ.includes(code)) {
        view.hideToast()
        Object.assign(step, { showDestroy: true, showDestroyMsg: message })
      } else tellFailure(error)
    },

    async run<Result>(request: () => Promise<Result>, done: Handler<Result>, options?: RunOptions): Promise<void> {
      // Another app may answer when the user has long gone on.
      if (topPage() === page) await action.run(request, done, { failed: step.fail, ...options })
    },
  })
  return step
}

export type Step = ReturnType<typeof useStep>
