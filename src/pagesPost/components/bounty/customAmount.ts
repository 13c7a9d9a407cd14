import { money } from '@/utils/money'
import { tool } from '@/utils/tool'

const MINIMUM = 10

/** Why a typed amount won't do, and whether the field is emptied. Undefined for a good one. */
export function checkCustomAmount(text: string): { message: string; clears: boolean } | undefined {
  if (!tool.isPrice(text)) return { message: '请输入正确金额', clears: true }
  if (money(text).eq(0)) return { message: '金额不能为0', clears: true }
  if (money(text).lt(MINIMUM)) return { message: `自定义悬赏最低金额：${MINIMUM}V币`, clears: false }
  return undefined
}
