import type { GameInfo } from './game'
import type { MvDefaultRoleInfo } from './member'
import type { OrderPayStatus, PayInfo, PayInfoRequest, PayScene, PayType } from './orderPayment'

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

export interface BenefitCardGiftBag {
  giftbagName: string
  giftbagItems: BenefitCardGiftItem[]
  /** "NOT_RECEIVED": can be received now. Only the holder's own bags have a status. */
  claimStatus?: string
  /** The caption of its button. */
  claimStatusStr?: string
}

/** A card is sold in tiers, each with a price and gift bags of its own. */
export interface BenefitCardTier {
  cardTierId: string
  cardId: string
  tierName: string
  price: number | string
  /** The tier can be bought. */
  buttonStatus: boolean
  buttonStr: string
  giftBags?: BenefitCardGiftBag[]
  cardIntro?: string
}

/** The user's holding of a benefit card. */
export interface GamerCard {
  gamerCardId: string
  gameId: string
  cardTierId: string
  cardTierName: string
  isExpired: boolean
  /** "2025-03-09 21:30:05". */
  endDt?: string
  gameLogo?: string
  gameName?: string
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
  gameId: string
  cardName?: string
  /** The card as it is offered. */
  cardImg?: string
  /** Behind the holder's details. */
  cardBackgroundImg?: string
  /** At the top of the card's own page. */
  backgroundImg?: string
  /** Of the texts on the card's pictures. */
  themeColor?: string
  /** HTML. */
  cardIntro?: string
  /** Still on sale. */
  isEnable?: boolean
  /** "ONCE": one gift, issued with the purchase. Any other card gives a gift bag a day. */
  periodType?: string
  cardTiers?: BenefitCardTier[]
  /** Absent unless the user holds the card. */
  gamerCard?: GamerCard
  /** Who got the member's last gifts or goods in the card's game. */
  mvDefaultServerRole?: MvDefaultRoleInfo
}

export type BenefitCardHolding = BenefitCard & { gamerCard: GamerCard }

export interface BenefitCardOrderCreateRequest {
  benefitCardTierId: string
  payAmount: number | string
  /** The game role, field by field. */
  inputJson: { code: string; value: string }[]
  remark: string
  scene: PayScene
  payType: PayType
}

export interface BenefitCardPayStatus extends OrderPayStatus {
  /** The payment opened the card. Otherwise it renewed one. */
  isFirst?: boolean
  giftPackageName?: string
  /** When a renewal's gift package is issued. */
  continueStartTime?: string
  succeedPageContent?: string
  cardGiftbagItemList?: BenefitCardGiftItem[]
}

export type BenefitCardOrderStatus = 'WAIT_PAY' | 'PAYING' | 'SENDING' | 'FINISH' | 'CANCEL' | 'CLOSED' | 'REFUND'

export interface BenefitCardOrder {
  benefitCardOrderId: string
  status: BenefitCardOrderStatus
  statusStr: string
  benefitCardName: string
  benefitCardTierName: string
  benefitCardCardImg: string
  payPrice: number | string
  gameLogo: string
  gameName: string
  roleName: string
  serverName: string
  createDt: string
  payDt?: string
}

/** A gift bag that was received. */
export interface BenefitCardGiftReceive {
  gameLogo: string
  gameName: string
  cardName: string
  tierName: string
  giftbagName: string
  receiveDt: string
}

export interface BenefitCardApi {
  /** `orderScene`: read in order to buy one. */
  'GET /benefitCard/getCardsOfGame': { input: { gameId: string; orderScene: boolean }; reply: BenefitCard[] }
  /** The games that have benefit cards. */
  'GET /benefitCard/getGames': { reply: GameInfo[] }
  /** The same for members, who alone can buy one. */
  'GET /morvane/game/getBenefitCardGames': { reply: GameInfo[] }

  'GET /benefitCard/getMyCards': { reply: BenefitCardHolding[] }
  'GET /benefitCard/getMyCardDetail/:gamerCardId': { reply: BenefitCardHolding }
  'POST /benefitCard/removeMyExpiredCard/:gamerCardId': {}
  'POST /benefitCard/receiveTodayGift': { input: { cardId: string }; reply: GiftbagReceipt[] }
  /** An empty filter matches everything. `receiveDt` is a day. */
  'POST /benefitCard/getMyGiftReceives': {
    input: { receiveDt: string; gameId: string; pageNum: number }
    reply: BenefitCardGiftReceive[]
  }

  /** Replies with the order's id. */
  'POST /benefitCard/order/create': { input: BenefitCardOrderCreateRequest; reply: string }
  'POST /benefitCard/order/getPayInfo': { input: PayInfoRequest; reply: PayInfo }
  'GET /benefitCard/order/queryPayStatus/:orderId': { reply: BenefitCardPayStatus }
  'POST /benefitCard/order/cancelPay/:orderId': {}
  /** A web page. */
  'GET /benefitCard/order/queryZfbAppPayInfo': { input: { orderId: string; gamerId: string }; reply: Response }
  'POST /benefitCardOrder/getMyOrders': { input: { pageNum: number }; reply: BenefitCardOrder[] }
  'GET /benefitCardOrder/getMyOrderDetail/:orderId': { reply: BenefitCardOrder }
}

declare module './contract' {
  interface Endpoints extends BenefitCardApi {}
}
