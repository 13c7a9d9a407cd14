import { onScopeDispose, watch } from 'vue'
import type { Chat } from '../model/chat'

/** The other side forgets a typing state that is not repeated. */
const REPEAT_AFTER = 10_000

/** Tells the partner that the user is typing, for as long as the editor has focus and holds text. */
export function useTyping(chat: Chat, text: () => string, isFocused: () => boolean) {
  let isAnnounced: boolean | undefined
  let announcedAt = 0

  function switchTypingState(isTyping: boolean) {
    const isDue = isTyping && Date.now() - announcedAt >= REPEAT_AFTER
    if (isTyping === isAnnounced && !isDue) return
    isAnnounced = isTyping
    announcedAt = Date.now()
    chat.setTyping(isTyping)
  }

  watch([text, isFocused], () => switchTypingState(!!text() && isFocused()), { immediate: true })
  onScopeDispose(() => switchTypingState(false))
}
