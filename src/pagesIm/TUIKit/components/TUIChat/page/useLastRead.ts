import { useTimeoutFn } from '@vueuse/core'
import { computed, ref, watch } from 'vue'
import { isOnTop, onShow, onUnload, usePage } from '@shell/pages'
import type { Conversation } from '@/api/chat'
import type { Chat } from '@/components/chat/model/chat'
import { imUtil } from '@/utils/chat/imUtil'
import { readRecord } from '@/utils/readRecord'

const DELAY = 800

/** The time of the newest message at the last visit; in a group that was never opened, the time of joining it. */
const markOf = ({ customData, groupProfile }: Conversation) =>
  customData ? Number(readRecord(customData).messageTime) || 0 : (groupProfile?.selfInfo.joinTime ?? 0)

/** Keeps the last-read mark with the conversation. Returns the mark of the previous visit, if anything came after it. */
export function useLastRead(chat: Chat) {
  const page = usePage()
  const newestTime = computed(() => chat.messages.findLast(({ status }) => status === 'success')?.time ?? 0)

  const newMessageTimes = ref(0)
  let stored = 0
  watch(
    () => (chat.isLoaded ? chat.conversation : undefined),
    conversation => {
      stored = conversation ? markOf(conversation) : 0
      if (stored < newestTime.value) newMessageTimes.value = stored
    },
    { once: true },
  )

  function store() {
    if (newestTime.value <= stored) return
    stored = newestTime.value
    imUtil.setConversationCustomData(chat.conversationID, { messageTime: stored })
  }
  const timer = useTimeoutFn(store, DELAY, { immediate: false })
  watch(newestTime, () => isOnTop(page) && timer.start())
  onShow(() => timer.start())
  onUnload(() => timer.isPending.value && store())

  return newMessageTimes
}
