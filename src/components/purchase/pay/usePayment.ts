import { reactive, ref, watch } from 'vue'
import type { Id } from '@/api/common'
import { useAction, type Handler } from '@/composables/useAction'
import { useBalance } from '@/composables/useBalance'
import { router } from '@/utils/navigation/routerUtil'
import type { OnceOptions } from '@/utils/network/postOnce'
import { hasCodePart, readError } from '@/utils/network/readError'
import { showFailure } from '@/utils/network/showFailure'

interface Options<Result> {
  amount: () => string
  /** The service that is bought. Until an answer has come, buying it again brings the same order. */
  goods: () => Id
  /** The list in which the order can be found; not every kind has one. */
  orders?: string
  /** Sends the order by `postOnce`. */
  create: (options: OnceOptions) => Promise<Result>
  done: Handler<Result>
  /** Gets the errors that have no dialog here. */
  failed?: (error: unknown) => void
}

/** Pays an order from the coin balance: the balance check, the confirmation and the refusals that all orders share. */
export function usePayment<Result>({ amount, goods, orders, create, done, failed = showFailure }: Options<Result>) {
  const { balance, canPay } = useBalance()
  const action = useAction()
  const dialog = ref<'confirm' | 'notBalance' | 'realName' | 'restricted'>()
  /** What the buyer was last asked to pay. */
  let askedAmount = ''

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
    if (action.busy || !canPay(amount(), showNotBalance) || !check()) return
    askedAmount = amount()
    dialog.value = 'confirm'
  }

  function onRefused(error: unknown) {
    if (hasCodePart(error, 'gamerIsNotRealNameAuthed')) dialog.value = 'realName'
    else if (hasCodePart(error, 'gamerCash')) dialog.value = 'restricted'
    else if (readError(error).code === 'vcoin.notEnough') showNotBalance()
    else failed(error)
  }

  /** Another amount than the confirmed one, such as after a coupon has expired, is confirmed first. */
  function submitPay() {
    if (amount() !== askedAmount) return submitOrder()
    closeDialog()
    return action.run(() => create({ goods: String(goods()), pays: true }), done, {
      loading: '',
      failed: onRefused,
      outcome: {
        done: '支付成功~',
        unsure: `订单可能已生成，请先查看${orders ? '“我的订单”' : 'V币明细'}，以免重复购买`,
        look: orders ? () => router.navigateTo(orders) : undefined,
      },
    })
  }

  return reactive({ action, dialog, amount, closeDialog, submitOrder, submitPay })
}

export type Payment = ReturnType<typeof usePayment>
