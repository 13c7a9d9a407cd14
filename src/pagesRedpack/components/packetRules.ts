import type { RedPacketCurrency, RedPacketType } from '@/api/redPacket'
import { money } from '@/utils/money'
import { tool } from '@/utils/tool'

/** What is typed into the form, as texts. */
export interface PacketForm {
  redpackType: RedPacketType
  /** One share of an ordinary packet, else the total. */
  inputValue: string
  quantity: string
}

interface AmountRule {
  decimals: number
  pattern: RegExp
  fault: string
  most: number
}

export const amountRules: Record<RedPacketCurrency, AmountRule> = {
  V: { decimals: 1, pattern: /^\d+(\.\d)?$/, fault: '只允许一位小数', most: 5000 },
  CASH: { decimals: 2, pattern: /^\d+(\.\d{1,2})?$/, fault: '请输入正确金额', most: 400 },
}

export const hasQuantity = (kind: RedPacketType) => kind === 'PT' || kind === 'SQ'

/** "007" becomes "7"; "0.5" stays. */
export const withoutLeadingZeros = (text: string) => text.replace(/^0+(?=[1-9])/, '')

export function amountFault(text: string, { pattern, fault }: AmountRule) {
  if (text && Number(text) <= 0) return '金额不能为0'
  return text && !pattern.test(text) ? fault : undefined
}

export function quantityFault(text: string) {
  if (text && Number(text) <= 0) return '红包个数不能小于1'
  return text && !tool.isPositiveInteger(text) ? '请输入正确个数' : undefined
}

/** What the whole packet costs. */
export function totalOf({ redpackType, inputValue, quantity }: PacketForm, rule: AmountRule): string {
  const nothing = money(0).toFixed(rule.decimals)
  if (!inputValue) return nothing
  if (redpackType !== 'PT') return inputValue
  if (!tool.isPositiveInteger(quantity) || !rule.pattern.test(inputValue)) return nothing
  return money(inputValue).times(quantity).toFixed(rule.decimals)
}

/** Why a form whose fields are valid can't be sent. */
export function formFault(form: PacketForm, rule: AmountRule): string | undefined {
  const { redpackType, inputValue, quantity } = form
  if (redpackType === 'PT' && inputValue && !quantity) return '请输入红包个数'
  const total = money(totalOf(form, rule))
  if (total.lte(0)) return '请输入红包金额'
  if (total.gt(rule.most)) return `红包金额最高${rule.most}`
  return hasQuantity(redpackType) && !quantity ? '红包个数不能小于1' : undefined
}
