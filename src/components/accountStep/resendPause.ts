import { computed, onScopeDispose, ref } from 'vue'
import { globalTimer } from '@/utils/time/globalTimer'

const PAUSE = 60

let last = 0

/** The time after each code in which no other can be sent. */
export function useResendPause() {
  const key = `resend ${++last}`
  const left = ref(0)
  const stop = () => globalTimer.removeTimer(key)
  onScopeDispose(stop)

  return {
    isOver: computed(() => left.value === 0),
    codeTime: computed(() => (left.value > 0 && left.value < PAUSE ? `${left.value}秒后可重新发送` : '重新发送')),
    start(sentAt = Date.now()) {
      const tick = () => {
        left.value = Math.max(0, Math.ceil(PAUSE - (Date.now() - sentAt) / 1000))
        if (!left.value) stop()
      }
      globalTimer.addTimer(key, tick, 0)
      tick()
    },
  }
}
