import type { BenefitCardGiftItem } from '../../../src/api/benefitCard'
import { DAY } from '../../clock'
import { defineArea } from '../../world/area'
import type { Holding } from './holdings'

export interface BenefitCard {
  cardId: string
  gameId: string
  name: string
  /** "ONCE": its only gift bag is issued with the purchase. */
  periodType: 'ONCE' | 'WEEK' | 'MONTH'
  /** What one gift bag holds. */
  gift: BenefitCardGiftItem[]
}

declare module '../../world/area' {
  interface Areas {
    benefitCards: { cards: BenefitCard[]; holdings: Holding[] }
  }
}

const item = (icon: string, name: string, quantity: number) => ({
  img: `static/img/rights/${icon}.png`,
  name,
  quantity,
})
const small = [item('coins', '金币', 2000), item('gift', '补给箱', 1)]
const large = [
  ...small,
  item('ticket', '招募券', 2),
  item('shield-star', '限定徽章自选礼盒', 1),
  item('trophy', '经验加成', 3),
]

const cards: BenefitCard[] = [
  { cardId: '6001', gameId: '1001', name: '星穹月卡', periodType: 'MONTH', gift: large },
  { cardId: '6002', gameId: '1002', name: '山海月卡', periodType: 'MONTH', gift: small },
  { cardId: '6003', gameId: '1006', name: '先锋月卡', periodType: 'MONTH', gift: large },
  { cardId: '6004', gameId: '1006', name: '先锋周卡', periodType: 'WEEK', gift: small },
  { cardId: '6005', gameId: '1006', name: '新兵礼遇卡', periodType: 'ONCE', gift: large },
  { cardId: '6006', gameId: '1006', name: '赛季补给卡', periodType: 'MONTH', gift: small },
]

export default defineArea('benefitCards', ({ clock }) => {
  const held = (cardId: string, receiveCount: number, bagTotalCount: number, daysLeft: number): Holding => ({
    gamerId: '20001',
    cardId,
    role: { roleName: '柚子不加糖', serverName: '一区·晨曦之城' },
    receiveCount,
    bagTotalCount,
    endsAt: clock.now() + daysLeft * DAY,
  })
  return {
    cards,
    holdings: [held('6001', 11, 30, 19), held('6003', 4, 30, 26), held('6004', 6, 7, 2), held('6005', 1, 1, 80)],
  }
})
