import { ref } from 'vue'
import type { SkillsrvOrderCreateRequest } from '@/api/skillsrvOrder'
import { usePayment } from '@/components/purchase/pay/usePayment'
import { serviceOrderApi } from '@/components/service/serviceOrderApi'
import { router } from '@/utils/navigation/routerUtil'
import { isUnanswered } from '@/utils/network/readError'
import { showFailure } from '@/utils/network/showFailure'
import { confirm } from '@/utils/ui/confirm'

interface Options {
  amount: () => string
  order: () => SkillsrvOrderCreateRequest
  onPaid: () => void
  onFailed: () => void
}

/** Creates a skill order. Its request has no `requestId`, so the retry of an unanswered one may be a second order. */
export function useSkillPayment({ amount, order, onPaid, onFailed }: Options) {
  const mayBePaid = ref(false)

  async function warnOfUnknownResult() {
    mayBePaid.value = true
    const wantsBill = await confirm({
      title: '未收到支付结果',
      content: '订单可能已支付成功，请先查看账单，避免重复付款',
      cancelText: '我知道了',
      confirmText: '查看账单',
    })
    if (wantsBill) router.navigateToWithParams('/pagesWallet/detailedView', { type: 'bill' })
  }

  const payment = usePayment({
    amount,
    create: () => serviceOrderApi.createSkillsrvOrder(order()),
    done({ data }) {
      mayBePaid.value = false
      return data ? { say: '支付成功~', go: onPaid } : { go: () => router.redirectTo('/pagesStdsrvOrder/index') }
    },
    failed(error) {
      onFailed()
      if (isUnanswered(error)) void warnOfUnknownResult()
      else showFailure(error)
    },
  })

  return { payment, mayBePaid }
}
