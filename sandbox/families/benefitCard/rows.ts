/*
 * Turns cards, holdings and orders into the rows that the client shows. A card row is built from
 * its tiers, each with its offer and gift bags, and a holding, when given, adds the gamer's own
 * state to all of them. Expiry and renewal both rest on the days left, counted from the world's
 * clock. The order handler uses offerOf too, so the button and the purchase follow one rule.
 */
import type {
  BenefitCardGiftBag,
  BenefitCardHolding,
  BenefitCardOrder,
  BenefitCardTier,
  BenefitCard as CardRow,
  GamerCard,
} from '../../../src/api/benefitCard'
import { DAY } from '../../clock'
import { formatDateTime, formatIfSet } from '../../dates'
import { toCoins } from '../../market/money'
import type { Gamer, World } from '../../world'
import { picture } from '../../world/random'
import { html } from '../../world/texts'
import { defaultRoleOf } from '../members/roles'
import type { CardOrder } from './benefitCards.area'
import { allCards, type BenefitCard, type CardTier } from './cards'
import { receiveStatusOf, validHolding, type Holding } from './holdings'

/** Renewal is offered for a card's last days. */
const RENEWAL_DAYS = 3

/**
 * Rounds up, so a card with an hour left still has 1 day. The result is 0 or below once the end is
 * reached, which agrees with the test for a valid holding.
 */
const daysLeft = (world: World, { endsAt }: Holding) => Math.ceil((endsAt - world.clock.now()) / DAY)

const gameOf = ({ games }: World, { gameId }: BenefitCard) => {
  const { logo, name } = games.get(gameId)!
  return { gameLogo: logo, gameName: name }
}

/**
 * The renewal field carries the days left while they are 1 to 3, and 0 otherwise: a card with 2
 * days left gives 2, one with 19 gives 0.
 */
function toGamerCard(world: World, holding: Holding): GamerCard {
  const { gamerCardId, card, tier, endsAt, role, receiveCount, bagTotalCount } = holding
  const left = daysLeft(world, holding)
  return {
    ...role,
    ...gameOf(world, card),
    gamerCardId,
    gameId: card.gameId,
    cardTierId: tier.cardTierId,
    cardTierName: tier.name,
    isExpired: left <= 0,
    endDt: formatDateTime(endsAt),
    receiveCount,
    bagTotalCount,
    receiveStatus: receiveStatusOf(holding, world.clock.now()),
    canRenewalDay: left > 0 && left <= RENEWAL_DAYS ? left : 0,
  }
}

/**
 * Needs an entry for each receive status, as it is indexed by what receiveStatusOf returns.
 */
const claims = {
  WAIT: { claimStatus: 'NOT_RECEIVED', claimStatusStr: '领取' },
  RECEIVED: { claimStatus: 'RECEIVED', claimStatusStr: '明日可领' },
  DONE: { claimStatus: 'DONE', claimStatusStr: '已领完' },
}

/**
 * Without a holding the bags are just a preview and carry no claim status. With one, the opening
 * bag counts as issued and the daily bag shows today's state.
 */
function giftBagsOf(world: World, { openingGift, dailyGift }: CardTier, holding?: Holding): BenefitCardGiftBag[] {
  const opening = { giftbagName: '开通礼包', giftbagItems: openingGift }
  const daily = dailyGift ? [{ giftbagName: '每日礼包', giftbagItems: dailyGift }] : []
  if (!holding) return [opening, ...daily]
  const isExpired = daysLeft(world, holding) <= 0
  // Expiry goes first, because the receive status looks at bags and dates but not at the card's
  // end.
  const claim = isExpired
    ? { claimStatus: 'EXPIRED', claimStatusStr: '已过期' }
    : claims[receiveStatusOf(holding, world.clock.now())]
  return [
    { ...opening, claimStatus: 'RECEIVED', claimStatusStr: '已发放' },
    ...daily.map(bag => ({ ...bag, ...claim })),
  ]
}

/** Whether a tier can be bought, and what its button says. A held card can be renewed in its own tier. */
export function offerOf(world: World, tier: CardTier, holding?: Holding) {
  if (!holding) return { buttonStatus: true, buttonStr: '立即开通' }
  // Compares the objects themselves, so a copied tier would count as a different one.
  if (holding.tier !== tier) return { buttonStatus: false, buttonStr: '已开通其他档位' }
  // A card with 3 days left can be renewed; with 4 it just shows as opened.
  return daysLeft(world, holding) <= RENEWAL_DAYS
    ? { buttonStatus: true, buttonStr: '提前续约' }
    : { buttonStatus: false, buttonStr: '已开通' }
}

/**
 * The offer sees the holding whichever tier it is for, so other tiers can be blocked. The gift
 * bags see it for their own tier alone, so the others show no claims.
 */
function toTier(world: World, card: BenefitCard, tier: CardTier, holding?: Holding): BenefitCardTier {
  return {
    cardTierId: tier.cardTierId,
    cardId: card.cardId,
    tierName: tier.name,
    price: toCoins(tier.price),
    ...offerOf(world, tier, holding),
    giftBags: giftBagsOf(world, tier, holding?.tier === tier ? holding : undefined),
    cardIntro: tier.dailyGift
      ? `开通后${tier.days}天内，每天可领取一份每日礼包，当日未领取的礼包不会补发。礼包将发放至所选游戏角色的邮箱。`
      : '开通后礼包立即发放至所选游戏角色的邮箱。',
  }
}

const intro = html(`
  - 权益卡按游戏角色开通，礼包发放至该角色的游戏内邮箱。
  - 每日礼包当天有效，请及时领取。
  - 虚拟权益开通后不支持退款。
`)

function toCardRow(world: World, card: BenefitCard, holding?: Holding): CardRow {
  // The position in allCards chooses the pictures, so a card keeps the same face in the shop,
  // among held cards and in orders.
  const face = allCards.indexOf(card)
  return {
    cardId: card.cardId,
    gameId: card.gameId,
    cardName: card.name,
    periodType: card.periodType,
    themeColor: card.themeColor,
    isEnable: world.benefitCards.cards.includes(card),
    cardImg: picture('card', face, 686, 390),
    cardBackgroundImg: picture('cardback', face, 686, 390),
    backgroundImg: picture('cardback', face, 750, 654),
    cardIntro: intro,
    cardTiers: card.tiers.map(tier => toTier(world, card, tier, holding)),
    gamerCard: holding && toGamerCard(world, holding),
  }
}

/** A card on sale. */
export function toCard(world: World, card: BenefitCard, me?: Gamer): CardRow {
  // Visitors without a login get neither a role nor a holding, and see each card as not yet
  // bought.
  const role = me && defaultRoleOf(world, me, card.gameId)
  return {
    ...toCardRow(world, card, me && validHolding(world, me.gamerId, card.cardId)),
    mvDefaultServerRole: role && { ...role, ...gameOf(world, card) },
  }
}

/** A held card, with nothing but the tier that was bought. */
export function toHolding(world: World, holding: Holding): BenefitCardHolding {
  // Here the holding may have expired, unlike in toCard, so the row can show an ended card with
  // its bags marked as expired.
  const row = toCardRow(world, holding.card, holding)
  const cardTiers = row.cardTiers?.filter(({ cardTierId }) => cardTierId === holding.tier.cardTierId)
  return { ...row, cardTiers, gamerCard: toGamerCard(world, holding) }
}

/**
 * Covers the payment states as well as the delivery states, since a row's status can come from
 * either.
 */
const statusTexts = {
  WAIT_PAY: '待支付',
  PAYING: '支付中',
  SENDING: '权益下发中',
  FINISH: '购买成功',
  CANCEL: '交易取消',
  CLOSED: '交易关闭',
  REFUND: '已退款',
}

export function toOrder(world: World, order: CardOrder): BenefitCardOrder {
  // A paid order with no delivery recorded yet counts as being sent.
  const { card, tier, role, state, delivery = 'SENDING' } = order
  // Delivery matters once the order is paid: a paid order marked REFUND shows as refunded, while a
  // cancelled one shows its payment state.
  const status = state === 'PAID' ? delivery : state
  return {
    ...role,
    ...gameOf(world, card),
    benefitCardOrderId: order.orderId,
    status,
    statusStr: statusTexts[status],
    benefitCardName: card.name,
    benefitCardTierName: tier.name,
    benefitCardCardImg: picture('card', allCards.indexOf(card), 686, 390),
    payPrice: toCoins(order.amount),
    createDt: formatDateTime(order.createdAt),
    payDt: formatIfSet(order.paidAt),
  }
}
