import { money } from '@/utils/money'
import { tool } from '@/utils/tool'

/** Why a typed text is no amount of coins; undefined if it is one. */
export function amountFault(amount: string): string | undefined {
  if (!tool.isPrice(amount)) return '请输入正确金额'
  return money(amount).eq(0) ? '金额不能为0' : undefined
}
