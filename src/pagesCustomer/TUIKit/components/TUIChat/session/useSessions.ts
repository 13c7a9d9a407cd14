import { computed, effectScope, reactive, ref, shallowRef } from 'vue'
import type { KfSession } from '@/api/kfSession'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'
import { isNotFound, isOffline, readError } from '@/utils/network/readError'
import { requireData } from '@/utils/network/requireData'
import { sameId } from '@/utils/sameId'
import { view } from '@/utils/ui/viewUtil'
import { createConversation, type Conversation } from './conversation'

/**
 * The session that the page shows. Those that were left keep their unsent text and failed messages for as long as the
 * page lives. Don't destructure it.
 */
export function useSessions(firstId: string, isUserHistory: boolean) {
  const scope = effectScope()
  const visited = new Map<string, Conversation>()
  const open = shallowRef<Conversation>()
  /** The open session, or the one that is about to replace it. */
  const chosenId = ref(firstId)
  const isSwitching = computed(() => !!open.value && !sameId(open.value.sessionInfo.sessionId, chosenId.value))

  function show(sessionInfo: KfSession) {
    // The link may spell the id differently.
    chosenId.value = String(sessionInfo.sessionId)
    const conversation = visited.get(chosenId.value) ?? scope.run(() => createConversation(sessionInfo, isUserHistory))!
    conversation.sessionInfo = sessionInfo
    visited.set(chosenId.value, conversation)
    open.value = conversation
  }

  function stayInOpenSession(error: unknown) {
    // These have no toast of their own, and an agent who missed the failure would write to the wrong customer.
    if (isSwitching.value && (isOffline(error) || isNotFound(error))) void view.showToast(readError(error).message)
    chosenId.value = String(open.value?.sessionInfo.sessionId ?? firstId)
  }

  const path = isUserHistory ? '/kf/userside/getSessionInfo' : '/kf/kfside/getSessionInfo'
  const record = useResource(() => http.get(path, { sessionId: chosenId.value }).then(requireData), {
    onLoaded: sessionInfo => sessionInfo && show(sessionInfo),
    onError: stayInOpenSession,
  })

  return reactive({
    open,
    chosenId,
    record,
    isSwitching,
    checkUser(sessionId: string) {
      if (sessionId === chosenId.value) return
      chosenId.value = sessionId
      void record.refresh()
    },
  })
}
export type Sessions = ReturnType<typeof useSessions>
