import { useEventListener, useTimeoutFn } from '@vueuse/core'
import { watch, type Ref } from 'vue'
import { isOnTop, onShow, usePage } from '@shell/pages'
import type { Chat } from '../model/chat'

const DELAY = 150
const TOP_MARGIN = 70
const SEEN_SHARE = 0.7

/** Acknowledges the received bubbles that the user has had in view. */
export function useReadReceipts(chat: Chat, scroller: Readonly<Ref<HTMLElement | null>>) {
  const page = usePage()

  function acknowledgeVisible() {
    if (!scroller.value || !isOnTop(page)) return
    const area = scroller.value.getBoundingClientRect()
    const seen = [...scroller.value.querySelectorAll('.in [id^="msg-bubble-"]')].filter(bubble => {
      const { top, bottom, height } = bubble.getBoundingClientRect()
      const inside = Math.min(bottom, area.bottom) - Math.max(top, area.top + TOP_MARGIN)
      // A message can be taller than the screen.
      return inside >= SEEN_SHARE * Math.min(height, area.height - TOP_MARGIN)
    })
    void chat.acknowledge(seen.flatMap(({ id }) => chat.find(id.slice('msg-bubble-'.length)) ?? []))
  }

  const timer = useTimeoutFn(acknowledgeVisible, DELAY, { immediate: false })
  const check = () => {
    if (!timer.isPending.value) timer.start()
  }
  useEventListener(scroller, 'scroll', check, { passive: true })
  watch(() => chat.messages, check)
  onShow(check)
  return check
}
