import { ref, watch } from 'vue'

const DELAY = 1300

/** Follows the unread count late, so that messages of the open chat, which are read at once, don't flash in it. */
export function useUnreadBadge(unread: () => number) {
  const messageNum = ref(unread())
  watch(unread, (count, previous, onCleanup) => {
    if (count === 0) messageNum.value = 0
    if (count === 0 || (previous === 0 && messageNum.value === 0)) return
    const timer = setTimeout(() => (messageNum.value = count), DELAY)
    onCleanup(() => clearTimeout(timer))
  })
  return messageNum
}
