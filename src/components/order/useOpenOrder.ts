import { until } from '@vueuse/core'
import { shallowRef, watch } from 'vue'
import { isOnTop, usePage } from '@shell/pages'
import { runningActions } from '@/composables/useAction'
import { useBusEvent } from '@/composables/useBusEvent'
import { view } from '@/utils/ui/viewUtil'

interface Host<Order> {
  /** The order as the page shows it now. */
  latest(order: Order): Order | undefined
  stageOf(order: Order): string
  /** Closes what was opened for it. Returns false if nothing was open. */
  close(): boolean
  refresh(order: Order): void
}

/**
 * The order that a sheet or a question was opened for. When it has moved on meanwhile, these could only be refused, so
 * they close; and after a refusal it is read again.
 */
export function useOpenOrder<Order extends object>({ latest, stageOf, close, refresh }: Host<Order>) {
  const page = usePage()
  const opened = shallowRef<Order>()
  let stage = ''

  const current = () => opened.value && latest(opened.value)
  function hasMovedOn() {
    const now = current()
    return !!now && !!stage && stageOf(now) !== stage
  }
  watch(current, async () => {
    if (!hasMovedOn()) return
    await until(runningActions).toBe(0) // the sheet may have moved it on itself, and the push came first
    if (hasMovedOn() && close()) void view.showToast('订单状态已更新')
  })
  useBusEvent('action:refused', () => {
    if (opened.value && isOnTop(page)) refresh(opened.value)
  })

  return {
    opened,
    open(order: Order) {
      opened.value = order
      stage = stageOf(order)
    },
    /** The sheet itself has moved the order on, and may say so. */
    answered() {
      stage = ''
    },
  }
}
