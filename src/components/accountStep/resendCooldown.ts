import { computed, ref } from 'vue'
import { useCountdown } from '@/composables/useCountdown'

const COOLDOWN = 60

/** The cooldown after each code, before another can be sent. `waiting` follows the seconds that are left. */
export function useResendCooldown(waiting = '秒后可重新发送') {
  const endTime = ref<number>()
  const left = useCountdown(() => endTime.value)

  return {
    isOver: computed(() => left.value === 0),
    codeTime: computed(() => (left.value > 0 && left.value < COOLDOWN ? `${left.value}${waiting}` : '重新发送')),
    start(sentAt = Date.now()) {
      endTime.value = sentAt + COOLDOWN * 1000
    },
  }
}
