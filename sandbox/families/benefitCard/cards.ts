/*
 * Defines the catalogue of benefit cards, those on sale and a retired one, with their tiers,
 * prices and gift bags. Small builders produce the monthly and weekly tiers from a card's id.
 * Cards and tiers are shared objects that other code compares by identity, so they must be passed
 * around as they are, not copied.
 */
import type { BenefitCardGiftItem } from '../../../src/api/benefitCard'
import type { Cents } from '../../market/money'

/**
 * A tier without dailyGift gives out its single bag at purchase: delivery books it as 1 of 1
 * received, so nothing is left to claim.
 */
export interface CardTier {
  cardTierId: string
  name: string
  price: Cents
  days: number
  /** Issued with the purchase. */
  openingGift: BenefitCardGiftItem[]
  /** One gift bag a day. */
  dailyGift?: BenefitCardGiftItem[]
}

/**
 * The card's id is also the start of its tiers' ids, which must be unique across all cards because
 * an order names just the tier.
 */
export interface BenefitCard {
  cardId: string
  gameId: string
  name: string
  /** "ONCE": its only gift bag is issued with the purchase. */
  periodType: 'ONCE' | 'WEEK' | 'MONTH'
  themeColor: string
  tiers: CardTier[]
}

const item = (icon: string, name: string, quantity: number) => ({
  img: `static/img/rights/${icon}.png`,
  name,
  quantity,
})
/**
 * Small is contained in large, so a change here alters both bags.
 */
const small = [item('coins', '金币', 2000), item('gift', '补给箱', 1)]
const large = [
  ...small,
  item('ticket', '招募券', 2),
  item('shield-star', '限定徽章自选礼盒', 1),
  item('trophy', '经验加成', 3),
]

/**
 * Tier ids are the card's id plus a position from 1: card 6002 gets 60021 and 60022. The first
 * tier carries the small bag and later ones the large, so reordering the prices changes both ids
 * and gifts.
 */
const month = (cardId: string, prices: [name: string, price: Cents][]): CardTier[] =>
  prices.map(([name, price], i) => ({
    cardTierId: `${cardId}${i + 1}`,
    name,
    price,
    days: 30,
    openingGift: i ? large : small,
    dailyGift: i ? large : small,
  }))
const week = (cardId: string): CardTier[] => [
  { cardTierId: `${cardId}1`, name: '周卡', price: 600, days: 7, openingGift: large, dailyGift: small },
]
const once: CardTier[] = [{ cardTierId: '60051', name: '新兵礼遇', price: 100, days: 90, openingGift: large }]
/**
 * Prices are in cents, so 1800 is shown to buyers as 18 coins.
 */
const tiers: [string, Cents][] = [
  ['标准月卡', 1800],
  ['尊享月卡', 3050],
]

const gold = '#FFE9A8'
/**
 * Order matters beyond the display: a card's position in allCards picks its pictures.
 */
export const cardsOnSale: BenefitCard[] = [
  {
    cardId: '6001',
    gameId: '1001',
    name: '星穹月卡',
    periodType: 'MONTH',
    themeColor: gold,
    tiers: month('6001', tiers),
  },
  {
    cardId: '6002',
    gameId: '1002',
    name: '山海月卡',
    periodType: 'MONTH',
    themeColor: '#D8F5E4',
    tiers: month('6002', tiers),
  },
  {
    cardId: '6003',
    gameId: '1006',
    name: '先锋月卡',
    periodType: 'MONTH',
    themeColor: gold,
    tiers: month('6003', tiers),
  },
  { cardId: '6004', gameId: '1006', name: '先锋周卡', periodType: 'WEEK', themeColor: '#DDE8FF', tiers: week('6004') },
  { cardId: '6005', gameId: '1006', name: '新兵礼遇卡', periodType: 'ONCE', themeColor: gold, tiers: once },
  {
    cardId: '6006',
    gameId: '1006',
    name: '赛季补给卡',
    periodType: 'MONTH',
    themeColor: '#FFE1D6',
    tiers: month('6006', [['赛季补给', 990]]),
  },
]

/** Still held by those who bought it in time. */
const retired: BenefitCard = {
  cardId: '6007',
  gameId: '1002',
  name: '周年庆周卡',
  periodType: 'WEEK',
  themeColor: '#FFE1F0',
  tiers: week('6007'),
}

/**
 * Includes the retired card, so that holdings and orders of it can still be shown. Putting it last
 * leaves the positions of the cards on sale unchanged.
 */
export const allCards = [...cardsOnSale, retired]
