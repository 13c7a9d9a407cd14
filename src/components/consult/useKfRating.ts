import { reactive, ref, shallowRef } from 'vue'
import type { Id } from '@/api/common'
import type { KfRatingResult } from '@/api/kfConsult'
import { useAction, type RunOptions } from '@/composables/useAction'
import { http } from '@/utils/network/http'
import { sameId } from '@/utils/sameId'
import { view } from '@/utils/ui/viewUtil'
import { BEST_SCORE } from './ratingFaces'

/** A consultation with its butler. Records spell the name in two ways. */
export interface RatedSession {
  sessionId: Id
  kfAvatar?: string
  kfNickName?: string
  kfNickname?: string
}

interface Options extends Pick<RunOptions, 'loading' | 'failed'> {
  onRated?: () => void
}

/** The host's side of `CustomerEvaluatePop`. Don't destructure it. */
export function useKfRating({ onRated, ...runOptions }: Options = {}) {
  const action = useAction()
  const show = ref(false)
  const wasOpened = ref(false)
  const kfInfo = shallowRef<RatedSession>()
  const evaluate = ref(BEST_SCORE)
  const isCurrent = (sessionId: Id) => sameId(sessionId, kfInfo.value?.sessionId)

  /** Without a `score`, the same consultation keeps the one that was chosen. */
  function open(session: RatedSession, score = isCurrent(session.sessionId) ? evaluate.value : BEST_SCORE) {
    kfInfo.value = session
    evaluate.value = score
    show.value = wasOpened.value = true
  }

  function ratingFun(rating: KfRatingResult) {
    if (!show.value || !kfInfo.value) return
    show.value = false
    const { sessionId } = kfInfo.value
    function done() {
      void view.showToast('已提交评价~')
      // The form may have been opened again meanwhile. Without a consultation, it drops its comment.
      if (isCurrent(sessionId)) {
        show.value = false
        kfInfo.value = undefined
      }
      onRated?.()
    }
    return action.run(() => http.post('/kf/userside/rating', { ...rating, sessionId }), done, {
      ...runOptions,
      key: sessionId,
    })
  }

  return reactive({ show, wasOpened, kfInfo, evaluate, open, ratingFun })
}

export type KfRatingHost = ReturnType<typeof useKfRating>
