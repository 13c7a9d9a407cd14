import type { BuyLimit } from '@/api/product'

const PERIODS: Record<string, string> = { MONTH: '每月', WEEK: '每周' }

export const isLimited = ({ buyLimitStrategy }: BuyLimit) => buyLimitStrategy !== 'NONE'

/** "单账号每周限购：2件 | 当前剩余可购：0件". */
export function buyLimitText({ buyLimitStrategy = '', buyLimitNum, availableBuyNum }: BuyLimit): string {
  const rule = buyLimitStrategy === 'ONCE' ? '单次限购' : `单账号${PERIODS[buyLimitStrategy] ?? ''}限购：`
  return `${rule}${buyLimitNum ?? 0}件 | 当前剩余可购：${availableBuyNum ?? 0}件`
}
