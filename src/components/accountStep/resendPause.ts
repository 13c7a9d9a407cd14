import { computed, ref } from 'vue'
import { useCountdown } from '@/composables/useCountdown'

const PAUSE = 60

/** The time after each code in which no other can be sent. */
export function useResendPause() {
  const endTime = ref<number>()
  const left = useCountdown(() => endTime.value)

  return {
    isOver: computed(() => left.value === 0),
    codeTime: computed(() => (left.value > 0 && left.value < PAUSE ? `${left.value}秒后可重新发送` : '重新发送')),
    start(sentAt = Date.now()) {
      endTime.value = sentAt + PAUSE * 1000
    },
  }
}
