import { refAutoReset } from '@vueuse/core'
import { nextTick, onScopeDispose } from 'vue'
import { view } from '@/utils/ui/viewUtil'
import type { Chat } from '../model/chat'

const BLINK_TIME = 3000

/** Brings a quoted message into view and makes it blink, after loading the history back to it. */
export function useLocate(chat: Chat, scrollToIndex: (index: number) => void) {
  const blinkingID = refAutoReset('', BLINK_TIME)
  let wanted = ''
  const cancel = () => (wanted = '')
  onScopeDispose(cancel)

  async function locate(messageID: string, sequence: number) {
    wanted = messageID
    const isOlder = () => sequence > 0 && sequence < (chat.messages[0]?.sequence ?? 0)
    while (wanted === messageID && isOlder() && (await chat.loadHistory()));
    await nextTick()
    if (wanted !== messageID) return
    const index = chat.messages.findIndex(({ ID }) => ID === messageID)
    if (index < 0) return void view.showToast('无法定位到原消息')
    scrollToIndex(index)
    if (blinkingID.value !== messageID) blinkingID.value = messageID
  }

  return { blinkingID, locate, cancel }
}
