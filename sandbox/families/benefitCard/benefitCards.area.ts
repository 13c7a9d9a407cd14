/*
 * Keeps the benefit card state of the sandbox world and fills it with sample purchases. An order
 * that gets paid is passed to deliver, which opens or prolongs a holding and schedules the
 * delivery status and the opening gift on the clock. The sample data takes the same path, with
 * orders dated back, so its holdings and receipts come from the code that serves real requests.
 */
import { DAY, MINUTE, SECOND, type Clock } from '../../clock'
import { createChannelOrders, type ChannelOrder, type ChannelOrders } from '../../market/channelOrders'
import { defineArea } from '../../world/area'
import { allCards, cardsOnSale, type BenefitCard, type CardTier } from './cards'
import type { Holding } from './holdings'

interface Goods {
  card: BenefitCard
  tier: CardTier
  role: Holding['role']
  /** Once it is paid. */
  delivery?: 'SENDING' | 'FINISH' | 'REFUND'
  /** When a renewal takes over from the card that was held. */
  continuesAt?: number
}
export type CardOrder = ChannelOrder & Goods

/**
 * Holds the card and tier themselves rather than a holding's id, so it stays readable once the
 * holding is gone.
 */
interface Receive extends Pick<Holding, 'gamerId' | 'card' | 'tier'> {
  giftbagName: string
  receivedAt: number
}

interface BenefitCards {
  /** On sale. */
  cards: BenefitCard[]
  holdings: Holding[]
  orders: ChannelOrders<Goods>
  /** Every gift bag received, the oldest first. */
  receives: Receive[]
}

/**
 * Merges this area into the shared Areas type, which gives it its type wherever the world's areas
 * are used.
 */
declare module '../../world/area' {
  interface Areas {
    benefitCards: BenefitCards
  }
}

const PAY_WITHIN = 15 * MINUTE
const DELIVERY = 5 * SECOND

function createCards(clock: Clock): BenefitCards {
  const holdings: Holding[] = []
  const receives: Receive[] = []
  let lastId = 70_000

  /** Opens the card, or prolongs the one that is held. */
  function deliver(order: CardOrder) {
    // Runs when an order is paid. The card is matched without its tier, so the renewal keeps the
    // holding's tier; offerOf has already turned away other tiers.
    const { gamerId, card, tier, role } = order
    // A card without daily gift bags issues its only one at once.
    const [received, bags] = tier.dailyGift ? [0, tier.days] : [1, 1]
    const held = holdings.find(one => one.gamerId === gamerId && one.card === card && one.endsAt > clock.now())
    if (held) {
      // Must be read before the next line moves the end. A weekly card with two days left then
      // runs for nine, and its total goes from 7 bags to 14.
      order.continuesAt = held.endsAt
      held.endsAt += tier.days * DAY
      held.bagTotalCount += bags
      held.receiveCount += received
    } else {
      holdings.push({
        gamerCardId: String(++lastId),
        gamerId,
        card,
        tier,
        role,
        endsAt: clock.now() + tier.days * DAY,
        receiveCount: received,
        bagTotalCount: bags,
      })
    }
    order.delivery = 'SENDING'
    clock.after(DELIVERY, () => (order.delivery = 'FINISH'))
    // The opening gift of a renewal is recorded when the earlier term ends, that of a first
    // purchase at once.
    clock.at(order.continuesAt ?? clock.now(), () =>
      receives.push({ gamerId, card, tier, giftbagName: '开通礼包', receivedAt: clock.now() }),
    )
  }

  return {
    cards: cardsOnSale,
    holdings,
    receives,
    orders: createChannelOrders(clock, { payWithin: PAY_WITHIN, paid: deliver }),
  }
}

export default defineArea('benefitCards', ({ clock }) => {
  const area = createCards(clock)
  const { orders, holdings, receives } = area

  /** An order of the first account. */
  function order(daysAgo: number, cardId: string, finish: (order: CardOrder) => void) {
    const card = allCards.find(one => one.cardId === cardId)!
    // The last tier is the dearest one, so a sample monthly card such as 6001 is held in tier
    // 60012.
    const tier = card.tiers.at(-1)!
    const role = { roleName: '柚子不加糖', serverName: '一区·晨曦之城' }
    const draft = { gamerId: '20001', title: card.name, amount: tier.price, payType: 'WX', card, tier, role } as const
    clock.past(daysAgo * DAY, () => finish(orders.create(draft)))
  }
  /** Has received a gift bag on each of the last days. */
  function hold(daysAgo: number, cardId: string, receiveCount: number) {
    order(daysAgo, cardId, orders.pay)
    // Relies on the payment having just added a holding. If the account still held the same card
    // then, the payment would prolong it and this would pick a different one.
    const holding = holdings.at(-1)!
    const { card, tier } = holding
    if (!tier.dailyGift) return
    // Receipts of an expired card count back from its end, those of a valid card from now.
    const end = Math.min(clock.now(), holding.endsAt)
    for (let day = receiveCount; day > 0; day--)
      receives.push({ gamerId: '20001', card, tier, giftbagName: '每日礼包', receivedAt: end - day * DAY })
    // The last gift lies a day back, so a valid card with bags left still has today's waiting.
    Object.assign(holding, { receiveCount, lastReceivedAt: end - DAY })
  }

  hold(60, '6007', 7)
  hold(45, '6006', 21)
  order(20, '6002', orders.cancel)
  order(16, '6002', order => {
    orders.pay(order)
    // Takes back the card that the payment just opened, as a refund would.
    holdings.pop()
    clock.after(DAY, () => (order.delivery = 'REFUND'))
  })
  // Left unpaid, so that the history also shows an order that ran out of time.
  order(12, '6001', () => {})
  hold(11, '6001', 11)
  hold(10, '6005', 1)
  hold(5, '6004', 6)
  hold(4, '6003', 4)
  // The samples above add their receipts card by card. Sorting restores the oldest-first order
  // that the gift history relies on.
  receives.sort((a, b) => a.receivedAt - b.receivedAt)
  return area
})
