import { money } from '@/utils/money'
import { amountFault } from './amountFault'

const MINIMUM = 10

/** Why a typed amount won't do, and whether the field is emptied. Undefined for a good one. */
export function checkCustomAmount(text: string): { message: string; clears: boolean } | undefined {
  const message = amountFault(text)
  if (message) return { message, clears: true }
  if (money(text).lt(MINIMUM)) return { message: `自定义悬赏最低金额：${MINIMUM}V币`, clears: false }
  return undefined
}
