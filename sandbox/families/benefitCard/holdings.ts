import type { ReceiveStatus } from '../../../src/api/benefitCard'
import { formatDate } from '../../dates'
import type { World } from '../../world'
import type { BenefitCard, CardTier } from './cards'

/** A benefit card that a gamer has bought. */
export interface Holding {
  gamerCardId: string
  gamerId: string
  card: BenefitCard
  tier: CardTier
  /** Who gets the gifts in the game. */
  role: { roleName: string; serverName: string }
  endsAt: number
  receiveCount: number
  bagTotalCount: number
  lastReceivedAt?: number
}

export const validHolding = ({ benefitCards, clock }: World, gamerId: string, cardId: string) =>
  benefitCards.holdings.find(one => one.gamerId === gamerId && one.card.cardId === cardId && one.endsAt > clock.now())

/** One gift bag for each calendar day. */
export function receiveStatusOf({ receiveCount, bagTotalCount, lastReceivedAt }: Holding, now: number): ReceiveStatus {
  if (receiveCount >= bagTotalCount) return 'DONE'
  return lastReceivedAt && formatDate(lastReceivedAt) === formatDate(now) ? 'RECEIVED' : 'WAIT'
}
