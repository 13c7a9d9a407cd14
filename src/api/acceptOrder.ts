import type { Id } from './common'

export interface AcceptTab {
  isShow: boolean
  isOpen: boolean
}

export interface AcceptTabVisibility {
  showC2C: AcceptTab
  showB2C: AcceptTab
}

export interface AcceptOrderProduct {
  productId: string
  productName: string
  isAccept: boolean
}

export interface AcceptOrderGame {
  gameId: string
  gameName: string
  gameLogo: string
  isAccept: boolean
  /** The number of zones. */
  productNum: number
  productInfos: AcceptOrderProduct[]
}

export interface AcceptOrderConfig {
  isAcceptOrder: boolean
  isShowIntro: boolean
  acceptOrderGames: AcceptOrderGame[]
}

export interface AcceptSelection {
  acceptGames: Id[]
  acceptProducts: Id[]
}

export interface AcceptOrderIntro {
  introImg: string
  /** Seconds until the guide can be confirmed. */
  availableNextTime: number
}

/**
 * A seller's two switches: C2C orders, and standard (B2C) orders that the platform dispatches. Switching on is refused
 * with "stdsrv.start_accepting_order.profile_is_missing" or "esign.need_resign".
 */
export interface AcceptOrderApi {
  'GET /stzAvuze/srvconf/tab/visible': { reply: AcceptTabVisibility }
  'GET /stzAvuze/srvconf/acceptInfo': { reply: { b2cIsAccept: boolean; c2cIsAccept: boolean } }
  'POST /stdsrv/acceptOrder/openC2c': { reply: void }
  'POST /stdsrv/acceptOrder/closeC2c': { reply: void }

  'GET /stdsrv/acceptOrder/getAcceptOrderConfigDetail': { reply: AcceptOrderConfig }
  'GET /stdsrv/acceptOrder/getAcceptOrderConfigByGameId/:gameId': { reply: AcceptOrderGame }
  'GET /stdsrv/acceptOrder/getAcceptingOrderIntro': { reply: AcceptOrderIntro }
  'POST /stdsrv/acceptOrder/closeShowIntro': { reply: void }
  /** Saves the choice and switches standard orders on. */
  'POST /stdsrv/acceptOrder/configureAcceptingOrders': { input: AcceptSelection }
  'POST /stdsrv/acceptOrder/startAcceptingOrders': { reply: void }
  'POST /stdsrv/acceptOrder/stopAcceptingOrders': { reply: void }
  /** Whether that gamer would take a standard order now. */
  'POST /stdsrv/acceptOrder/:gamerId/acceptOrderStatus': { reply: boolean }
}

declare module './contract' {
  interface Endpoints extends AcceptOrderApi {}
}
