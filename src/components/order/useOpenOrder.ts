import { computed, shallowRef, watch } from 'vue'
import { topPage, usePage } from '@shell/pages'
import { hasRunningAction, provideChanges } from '@/composables/useAction'
import { view } from '@/utils/ui/viewUtil'

interface Host<Order> {
  /** The order as the page shows it now. */
  latest(order: Order): Order | undefined
  /** Whether the form or the question that is open, if any, still fits the order. */
  fits(order: Order): boolean
  close(): void
  refresh(order: Order): void
}

/** Closes the form or the question that is open, if any, once the order has moved on and they could only be refused. */
export function closeWhenOutdated<Order>(
  order: () => Order | undefined,
  fits: (order: Order) => boolean,
  close: () => void,
) {
  const page = usePage()
  /** The form itself may have moved the order on, and the push came first. */
  const isSending = () => hasRunningAction(page)
  watch([order, () => topPage() === page, isSending], ([now, isOnTop, isWaiting]) => {
    if (!now || !isOnTop || isWaiting || fits(now)) return
    close()
    void view.showToast('订单状态已更新')
  })
}

/** The order that a sheet or a question was opened for. After a refusal it is read again. */
export function useOpenOrder<Order extends object>({ latest, fits, close, refresh }: Host<Order>) {
  const opened = shallowRef<Order>()
  const order = computed(() => opened.value && (latest(opened.value) ?? opened.value))
  let isAnswered = false

  closeWhenOutdated(
    () => order.value,
    now => isAnswered || fits(now),
    close,
  )
  provideChanges(() => order.value && refresh(order.value))

  return {
    order,
    open(order: Order) {
      opened.value = order
      isAnswered = false
    },
    /** The sheet itself has moved the order on, and may say so. */
    answered() {
      isAnswered = true
    },
  }
}
