import type { BenefitCard as CardRow, GamerCard } from '../../../src/api/benefitCard'
import { DAY } from '../../clock'
import { formatDateTime } from '../../dates'
import type { Gamer, World } from '../../world'
import { picture } from '../../world/random'
import type { BenefitCard } from './benefitCards.area'
import { receiveStatusOf, validHolding, type Holding } from './holdings'

/** Renewal is offered for a card's last days. */
const RENEWAL_DAYS = 3

function toGamerCard({ clock, games }: World, { gameId }: BenefitCard, holding: Holding): GamerCard {
  const { endsAt, role, receiveCount, bagTotalCount } = holding
  const daysLeft = Math.ceil((endsAt - clock.now()) / DAY)
  return {
    ...role,
    gameLogo: games.get(gameId)!.logo,
    endDt: formatDateTime(endsAt),
    receiveCount,
    bagTotalCount,
    receiveStatus: receiveStatusOf(holding, clock.now()),
    canRenewalDay: daysLeft <= RENEWAL_DAYS ? daysLeft : 0,
  }
}

export function toCard(world: World, card: BenefitCard, me?: Gamer): CardRow {
  const holding = me && validHolding(world, me.gamerId, card.cardId)
  const face = world.benefitCards.cards.indexOf(card)
  return {
    cardId: card.cardId,
    cardName: card.name,
    periodType: card.periodType,
    cardImg: picture('card', face, 686, 390),
    cardBackgroundImg: picture('cardback', face, 686, 390),
    gamerCard: holding && toGamerCard(world, card, holding),
  }
}
