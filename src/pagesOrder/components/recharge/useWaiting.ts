import { useTimeoutFn } from '@vueuse/core'
import { reactive, ref } from 'vue'

/** The popup that waits for a payment's result. It can be closed after `closableAfter` ms, or once `closable` is set. */
export function useWaiting(closableAfter: number) {
  const show = ref(false)
  const closable = ref(false)
  const timer = useTimeoutFn(() => (closable.value = true), closableAfter, { immediate: false })

  async function during<Result>(work: () => Promise<Result>) {
    show.value = true
    closable.value = false
    timer.start()
    try {
      return await work()
    } finally {
      show.value = false
    }
  }

  return reactive({ show, closable, during })
}
