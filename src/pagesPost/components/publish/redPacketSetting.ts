import type { PostRedPacketSetting } from '@/api/post'
import { money } from '@/utils/money'
import { tool } from '@/utils/tool'
import { amountFault } from '../bounty/amountFault'

export const kindNames = { SQ: '拼手气红包', PT: '普通红包' }

/** The field that holds the amount of each kind. */
export const amountFields = { SQ: 'totalAmount', PT: 'unitAmount' } as const

export const totalOf = ({ type, unitAmount, totalAmount, quantity }: PostRedPacketSetting) =>
  type === 'PT' ? money(unitAmount).times(quantity) : money(totalAmount)

/** The chip's caption. */
export const redpackDisplayValue = (setting: PostRedPacketSetting) =>
  `${kindNames[setting.type]}：${totalOf(setting).toFixed()}V币`

export const quantityFault = (quantity: string) => (tool.isPositiveInteger(quantity) ? undefined : '请输入正确个数')

/** Why a setting can't be confirmed, the balance aside. */
export function settingFault(setting: PostRedPacketSetting): string | undefined {
  const amount = setting[amountFields[setting.type]]
  if (!amount) return '请填写红包金额'
  if (!setting.quantity) return '请填写红包个数'
  return amountFault(amount) ?? quantityFault(setting.quantity)
}
