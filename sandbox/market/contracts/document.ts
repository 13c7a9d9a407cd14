import { formatDate } from '../../dates'
import type { StoredObject } from '../../storage'
import type { World } from '../../world'
import { legalIdentityOf } from '../../world/accounts'
import { writePdf } from './pdf'

export const CONTRACT_TITLE = 'vazUZE签约服务协议'

const CLAUSES = [
  '一、乙方在甲方平台提供游戏服务，自行决定接单的时间。',
  '二、订单完成后，甲方按平台公示的规则向乙方结算收益。',
  '三、乙方不得引导用户在平台之外交易，不得使用作弊工具。',
  '四、本协议更新后，乙方需重新签署方可继续接单。',
]

/** The signed contract with this key on the resource host. */
export function contractDocument({ accounts, contracts, games }: World, key: string): StoredObject | undefined {
  const contract = [...contracts.signings.signed.values()].find(one => one.key === key)
  if (!contract) return undefined
  const game = games.get(contract.gameId ?? '')
  const texts = [
    '',
    '甲方：Veltorix',
    `乙方：${legalIdentityOf(accounts, contract.gamerId).realName}`,
    ...(game ? [`签约游戏：${game.name}`] : []),
    '',
    ...CLAUSES,
    '',
    `签署日期：${formatDate(contract.signedAt)}`,
    '本文件由沙盒生成，不具有法律效力。',
  ]
  const pdf = writePdf([{ text: CONTRACT_TITLE, size: 22 }, ...texts.map(text => ({ text }))])
  return { body: new Blob([pdf]), type: 'application/pdf', etag: `"${key}"`, metadata: {} }
}
