import type { QuestCondition } from '@/api/quest'

interface Kind {
  icon?: string
  /** What an unmet item's button says. Empty: nothing can be done about it. */
  action?: string
  all?: string
  any?: string
}

const same = (line: string) => ({ all: line, any: line })

const kinds = new Map<string, Kind>([
  ['TITLE', { all: '需拥有以下全部成就', any: '需拥有以下任意1个成就' }],
  ['WECHAT', { icon: 'i-ph-wechat-logo-fill', action: '去绑定', ...same('需绑定微信') }],
  ['DW', { icon: 'i-ph-shield-star-fill', action: '去授权', ...same('需绑定Dorwane账号') }],
  ['HLB', { icon: 'i-ph-package-fill', ...same('需持有以下道具') }],
  ['CLUBLEVEL', { icon: 'i-ph-flag-banner-fill', ...same('需达到俱乐部等级') }],
  ['EXPLEVEL', { icon: 'i-ph-chart-line-up-bold', ...same('需达到游戏等级') }],
  ['OS', { icon: 'i-ph-device-mobile-fill', action: '', ...same('需使用指定设备') }],
  ['GAMERIDENTITY', { all: '需拥有以下全部身份', any: '需拥有以下任意1个身份' }],
  ['GAMER', { icon: 'i-ph-user-circle-fill' }],
  ['QUEST', { icon: 'i-ph-clipboard-text-fill', all: '需完成以下所有任务', any: '需完成以下任意1个任务' }],
  ['VB', { icon: 'i-ph-coin-fill', action: '去充值', ...same('需支付以下V币') }],
])

/** The icon, the line and the button of a condition; the server may send kinds that are unknown here. */
export function kindOf({ type, satisfyType }: QuestCondition) {
  const { icon, action = '去完成', all, any } = kinds.get(type) ?? {}
  return { icon, action, line: satisfyType === 'ALL' ? all : any }
}

export const isUnmet = ({ satisfyType, itemVos }: QuestCondition) =>
  satisfyType === 'ANY' ? !itemVos.some(({ isSatisfy }) => isSatisfy) : itemVos.some(({ isSatisfy }) => !isSatisfy)
