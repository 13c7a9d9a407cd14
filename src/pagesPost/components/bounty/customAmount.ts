import type { AmountFault } from '@/composables/useAmountChoice'
import { money } from '@/utils/money'
import { amountFault } from './amountFault'

const MINIMUM = 10

export function checkCustomAmount(text: string): AmountFault | undefined {
  const message = amountFault(text)
  if (message) return { message, clears: true }
  if (money(text).lt(MINIMUM)) return { message: `自定义悬赏最低金额：${MINIMUM}V币`, clears: false }
  return undefined
}
