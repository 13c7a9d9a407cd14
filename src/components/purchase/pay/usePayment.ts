import { reactive, ref, watch } from 'vue'
import type { Id } from '@/api/common'
import { useAction, type Handler } from '@/composables/useAction'
import { useBalance } from '@/composables/useBalance'
import { readError } from '@/utils/network/readError'
import { showFailure } from '@/utils/network/showFailure'
import { createRequestIds } from './requestIds'

interface Options<Result> {
  amount: () => string
  /** What is bought: an unanswered request for the same goods is repeated with its `requestId`. */
  goods: () => Id
  create: (requestId: number) => Promise<Result>
  done: Handler<Result>
  /** Gets the errors that have no dialog here. */
  failed?: (error: unknown) => void
}

/** Pays an order from the coin balance: the balance check, the confirmation and the refusals that all orders share. */
export function usePayment<Result>({ amount, goods, create, done, failed = showFailure }: Options<Result>) {
  const { balance, canPay } = useBalance()
  const action = useAction()
  const send = createRequestIds()
  const dialog = ref<'confirm' | 'notBalance' | 'realName' | 'restricted'>()

  function closeDialog() {
    dialog.value = undefined
  }
  // A coupon may expire while the buyer reads the amount.
  watch(amount, () => dialog.value === 'confirm' && closeDialog())

  function showNotBalance() {
    dialog.value = 'notBalance'
    void balance.refresh() // coins may have come or gone since the sheet opened
  }

  /** `check` runs once the coins suffice, and stops here by returning false. */
  function submitOrder(check = () => true) {
    if (!action.busy && canPay(amount(), showNotBalance) && check()) dialog.value = 'confirm'
  }

  function onRefused(error: unknown) {
    const { code = '' } = readError(error)
    if (code.includes('gamerIsNotRealNameAuthed')) dialog.value = 'realName'
    else if (code.includes('gamerCash')) dialog.value = 'restricted'
    else if (code === 'vcoin.notEnough') showNotBalance()
    else failed(error)
  }

  function submitPay() {
    closeDialog()
    return action.run(() => send(String(goods()), create), done, { loading: '', failed: onRefused })
  }

  return reactive({ action, dialog, amount, closeDialog, submitOrder, submitPay })
}

export type Payment = ReturnType<typeof usePayment>
