import { computed, ref, watch, type Ref } from 'vue'
import type { Chat } from '../model/chat'
import { isBusinessID } from '../model/message'
import { useStickToEnd } from './useStickToEnd'

/** Decides with every change of the messages whether the view follows, stays or counts. */
export function useListScroll(chat: Chat, scroller: Readonly<Ref<HTMLElement | null>>) {
  const { isAway, scrollToEnd, release } = useStickToEnd(scroller)
  const newMessageCount = ref(0)
  /** Rows were added at the top: for this render, the virtual list measures from the end. */
  const shift = ref(false)

  watch(
    () => chat.messages,
    (messages, before) => {
      shift.value = !!before[0] && messages.length > before.length && messages[0]!.sequence < before[0].sequence

      const unchanged = new Set(before)
      const changed = messages.filter(message => !unchanged.has(message))
      const newest = before.findLast(({ sequence }) => sequence)?.sequence ?? 0
      const received = changed.filter(({ flow, sequence }) => flow === 'in' && sequence > newest)
      if (changed.some(({ status }) => status === 'unSend')) scrollToEnd()
      else if (isAway.value)
        newMessageCount.value += received.filter(
          one => !one.isRevoked && !isBusinessID(one, 'user_typing_status'),
        ).length
      else if (received.length && !chat.isLoading) scrollToEnd()
    },
  )
  watch(isAway, () => (newMessageCount.value = 0))
  chat.handle('scrollToLatestMessage', scrollToEnd)

  return { rows: computed(() => [...chat.messages]), shift, isAway, newMessageCount, scrollToEnd, release }
}
