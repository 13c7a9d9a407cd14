/** Today's gift bag can be received, has been received, or the card has none left. */
export type ReceiveStatus = 'WAIT' | 'RECEIVED' | 'DONE'

export interface BenefitCardGiftItem {
  img: string
  name: string
  quantity: number
}

export interface GiftbagReceipt {
  /** The card's status afterwards. */
  receiveStatus: ReceiveStatus
  /** Names the kind of gift. */
  typeStr: string
  giftbagItems: BenefitCardGiftItem[]
}

/** The user's holding of a benefit card. */
export interface GamerCard {
  /** "2025-03-09 21:30:05". */
  endDt?: string
  gameLogo?: string
  /** The game role that gets the gifts, and its server. */
  roleName?: string
  serverName?: string
  /** Gift bags received so far, and in all. */
  receiveCount?: number
  bagTotalCount?: number
  receiveStatus?: ReceiveStatus
  /** The days left, once early renewal is offered; 0 before. */
  canRenewalDay?: number
}

export interface BenefitCard {
  cardId: string
  cardName?: string
  /** The card as it is offered. */
  cardImg?: string
  /** Behind the holder's details. */
  cardBackgroundImg?: string
  /** "ONCE": one gift, issued with the purchase. Any other card gives a gift bag a day. */
  periodType?: string
  /** Absent unless the user holds the card. */
  gamerCard?: GamerCard
}

export interface BenefitCardApi {
  /** `orderScene`: read in order to buy one. */
  'GET /benefitCard/getCardsOfGame': { input: { gameId: string; orderScene: boolean }; reply: BenefitCard[] }
  'POST /benefitCard/receiveTodayGift': { input: { cardId: string }; reply: GiftbagReceipt[] }
}

declare module './contract' {
  interface Endpoints extends BenefitCardApi {}
}
