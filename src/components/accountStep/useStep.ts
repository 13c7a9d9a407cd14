import { computed, reactive } from 'vue'
import { onBackPress, topPage, usePage } from '@shell/pages'
import type { ServerCode } from '@/api/common'
import { useAction, type Handler, type RunOptions } from '@/composables/useAction'
import { readError } from '@/utils/network/readError'
import { showFailure } from '@/utils/network/showFailure'
import { view } from '@/utils/ui/viewUtil'

/** Errors too long to read in a toast. */
const LONG_ERRORS: ServerCode[] = [
  'passportUtil.checkIsCancellationByTel.accountIsCancellation',
  'passportUtil.checkIsCancellationByUnionId.accountIsCancellation',
  'telLogin.login.statusIsFrozen',
]

/**
 * `useAction` for the login and account security pages: long errors open a notice, and back is blocked after a success.
 */
export function useStep() {
  const page = usePage()
  const action = useAction()
  // A back press must not interrupt the navigation that follows a success.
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
      const { code, message = '' } = readError(error)
      view.hideLoading()
      if (LONG_ERRORS.some(long => long === code)) {
        view.hideToast()
        Object.assign(step, { showDestroy: true, showDestroyMsg: message })
      } else showFailure(error)
    },

    async run<Result>(request: () => Promise<Result>, done: Handler<Result>, options?: RunOptions): Promise<void> {
      // An external app may call back long after the user has left.
      if (topPage() === page) await action.run(request, done, { failed: step.fail, ...options })
    },
  })
  return step
}

export type Step = ReturnType<typeof useStep>
