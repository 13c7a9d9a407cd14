import { useEventListener } from '@vueuse/core'
import { computed, onScopeDispose, watch } from 'vue'
import type { ChatMessage, ReadReceipt } from '@/api/chat'
import { isBusinessID } from '@/components/chat/model/message'
import { useIsShown } from '@/composables/useIsShown'
import { useAppStore } from '@/store'
import { imUtil } from '@/utils/chat/imUtil'
import { isKfNoticeConversation } from '@/utils/chat/kfNotice'
import { sameId } from '@/utils/sameId'
import type { Sessions } from './useSessions'

const isUnread = ({ flow, isPeerRead }: ChatMessage) => flow === 'in' && !isPeerRead
const isTip = (message: ChatMessage) => isBusinessID(message, 'system_center_tips_msg')

/** Keeps the agent's open session current and read. A session that is not open catches up when it is opened again. */
export function useAgentUpdates(sessions: Sessions) {
  const store = useAppStore()
  const isShown = useIsShown()
  const inView = computed(() => (isShown.value && !sessions.isSwitching ? sessions.open : undefined))

  function catchUp() {
    const conversation = inView.value
    if (!conversation) return
    void conversation.readAll()
    void conversation.fetchNews()
    if (conversation.chat.isLoaded) void conversation.fetchChanges()
  }
  watch(inView, catchUp)
  useEventListener('online', catchUp)

  /** Runs when such a message comes into view, whichever request brought it and whenever. */
  const onArrival = (fits: (message: ChatMessage) => boolean, run: () => unknown) =>
    watch(
      () => inView.value?.chat.messages.findLast(fits)?.ID,
      ID => void (ID && run()),
    )
  onArrival(isUnread, () => inView.value?.readAll())
  // The end of a session is announced by a tip.
  onArrival(isTip, () => inView.value?.sessionInfo.status === 'WIP' && sessions.record.refresh())

  // Synchronous, because one batch of notices can name several sessions.
  watch(
    () => store.customerAssistantSessionId,
    ({ sessionId }) => {
      if (sameId(sessionId, sessions.open?.sessionInfo.sessionId)) void sessions.open?.fetchNews()
    },
    { flush: 'sync' },
  )

  // A receipt does not say which customer has read, so the server is asked.
  function onReceipts({ data }: { data: ReadReceipt[] }) {
    if (data.some(({ conversationID }) => isKfNoticeConversation(conversationID))) void sessions.open?.fetchChanges()
  }
  imUtil.msessageReadReceiptReceived(onReceipts)
  imUtil.onMessagesMissed(catchUp)
  onScopeDispose(() => {
    imUtil.removeSessageReadReceiptReceived(onReceipts)
    imUtil.offMessagesMissed(catchUp)
  })
}
