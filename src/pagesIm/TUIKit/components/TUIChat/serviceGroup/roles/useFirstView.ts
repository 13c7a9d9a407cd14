import { until } from '@vueuse/core'
import { ref } from 'vue'
import type { Chat } from '@/components/chat/model/chat'
import { imUtil } from '@/utils/chat/imUtil'
import { readRecord } from '@/utils/readRecord'

/** Whether the invitation to send a role is shown. It comes once per conversation, which keeps the mark. */
export function useFirstView(chat: Chat, takesRoles: () => boolean) {
  const showGamerCard = ref(false)
  void until(() => takesRoles() && chat.isLoaded && !!chat.conversation)
    .toBe(true)
    .then(() => {
      if (readRecord(chat.conversation?.customData).displayGamerCard) return
      showGamerCard.value = true
      imUtil.setConversationCustomData(chat.conversationID, { displayGamerCard: true })
    })
  return showGamerCard
}
