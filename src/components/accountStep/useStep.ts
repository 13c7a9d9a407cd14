import { onScopeDispose, reactive, watch } from 'vue'
import { onBackPress, topPage, usePage, whenOnTop, type Page } from '@shell/pages'
import type { ApiError } from '@/api/common'
import { session } from '@/utils/session/session'
import { tellFailure } from '@/utils/network/tellFailure'
import { useUnderLoading } from '@/composables/useUnderLoading'
import { view } from '@/utils/ui/viewUtil'

/** What follows a request that worked: a word about it, and once that has been read, the way on. */
export interface Next {
  say?: string
  /** The time that a page takes to show its success itself. */
  shown?: Promise<void>
  go: () => void
}

interface Course {
  /** Stands on the loading overlay while the request runs. */
  loading?: string
  /** In place of what every failure does. */
  failed?: (error: unknown) => Next | void
}

/** Refusals that take longer to read than a toast lasts. */
const TO_READ = [
  'passportUtil.checkIsCancellationByTel.accountIsCancellation',
  'passportUtil.checkIsCancellationByUnionId.accountIsCancellation',
  'telLogin.login.statusIsFrozen',
]
const MOVE_PATIENCE = 3000

/** Resolves when another page is on top; a move that never came holds nobody for long. */
const left = (page: Page) =>
  new Promise<void>(done => {
    const timer = setTimeout(end, MOVE_PATIENCE)
    const stop = watch(
      () => topPage() === page,
      onTop => {
        if (!onTop) end()
      },
      { flush: 'sync' },
    )
    function end() {
      clearTimeout(timer)
      stop()
      done()
    }
  })

/**
 * A page of the login or the account security does one thing at a time: until its request has failed, or, after a success,
 * until the page has moved on. An answer that finds the page closed, or somebody else logged in, changes nothing.
 */
export function useStep() {
  const page = usePage()
  const underLoading = useUnderLoading()
  let closed = false
  let leaving = false
  onScopeDispose(() => {
    closed = true
  })
  // Nobody gets lost between a success and the place it leads to.
  onBackPress(() => leaving)

  async function moveOn({ say, shown, go }: Next) {
    leaving = true
    if (say) await view.showToast({ title: say, mask: true })
    await shown
    await new Promise<void>(gone =>
      whenOnTop(page, () => {
        void left(page).then(gone)
        go()
      }),
    )
    leaving = false
  }

  const step = reactive({
    disabled: false,
    /** The message that stays until it is closed. */
    showDestroy: false,
    showDestroyMsg: '',
    closeNotice() {
      step.showDestroy = false
    },

    fail(error: unknown) {
      const { code = '', message = '' } = error as Partial<ApiError>
      view.hideLoading()
      if (TO_READ.includes(code)) {
        view.hideToast()
        Object.assign(step, { showDestroy: true, showDestroyMsg: message })
      } else tellFailure(error)
    },

    async run<Answer>(
      ask: () => Promise<Answer>,
      passed: (answer: Answer) => Next | void,
      { loading, failed = step.fail }: Course = {},
    ) {
      // Another app may answer when the user has long gone on.
      if (step.disabled || topPage() !== page) return
      step.disabled = true
      const { generation } = session
      const outcome = await (loading ? underLoading(loading, ask) : ask()).then(
        answer => () => passed(answer),
        (error: unknown) => () => failed(error),
      )
      if (closed) return
      try {
        const next = generation === session.generation ? outcome() : undefined
        if (next) await moveOn(next)
      } finally {
        step.disabled = false
      }
    },
  })
  return step
}

export type Step = ReturnType<typeof useStep>
