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

export interface BenefitCardApi {
  'POST /benefitCard/receiveTodayGift': { input: { cardId: string }; reply: GiftbagReceipt[] }
}

declare module './contract' {
  interface Endpoints extends BenefitCardApi {}
}
