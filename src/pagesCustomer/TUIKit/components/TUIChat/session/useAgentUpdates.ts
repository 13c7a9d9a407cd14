import { useEventListener } from '@vueuse/core'
import { onScopeDispose, watch } from 'vue'
import type { ReadReceipt } from '@/api/chat'
import { isBusinessID } from '@/components/chat/model/message'
import { useIsShown } from '@/composables/useIsShown'
import { useAppStore } from '@/store'
import { imUtil } from '@/utils/chat/imUtil'
import { isKfNoticeConversation } from '@/utils/chat/kfNotice'
import { sameId } from '@/utils/sameId'
import type { Conversation } from './conversation'
import type { Sessions } from './useSessions'

/** Keeps the agent's open session current and read. A session that is not open catches up when it is opened again. */
export function useAgentUpdates(sessions: Sessions) {
  const store = useAppStore()
  const isShown = useIsShown()
  const isInView = (conversation: Conversation) =>
    isShown.value && !sessions.isSwitching && sessions.open === conversation

  async function showNews(conversation: Conversation) {
    const news = await conversation.fetchNews()
    if (!isInView(conversation) || !news.length) return
    void conversation.readAll()
    // The end of a session is announced by a tip.
    if (news.some(message => isBusinessID(message, 'system_center_tips_msg'))) void sessions.record.refresh()
  }

  function catchUp() {
    const { open } = sessions
    if (!open || !isInView(open)) return
    void open.readAll()
    void showNews(open)
    if (open.chat.isLoaded) void open.fetchChanges()
  }
  watch([() => sessions.open, () => sessions.isSwitching, isShown], catchUp)
  useEventListener('online', catchUp)

  // Synchronous, because one batch of notices can name several sessions.
  watch(
    () => store.customerAssistantSessionId,
    ({ sessionId }) => {
      if (sessions.open && sameId(sessionId, sessions.open.sessionInfo.sessionId)) void showNews(sessions.open)
    },
    { flush: 'sync' },
  )

  // A receipt does not say which customer has read, so the server is asked.
  function onReceipts({ data }: { data: ReadReceipt[] }) {
    if (data.some(({ conversationID }) => isKfNoticeConversation(conversationID))) void sessions.open?.fetchChanges()
  }
  imUtil.msessageReadReceiptReceived(onReceipts)
  onScopeDispose(() => imUtil.removeSessageReadReceiptReceived(onReceipts))
}
