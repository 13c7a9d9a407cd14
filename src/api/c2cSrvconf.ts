import type { C2cGame } from './c2cSku'
import type { Id } from './common'

/** A seller's setting of one template. Rates are whole percentages of the base price; prices are exact coins. */
export interface C2cSkuConfig {
  skuTemplateId: string
  isEnable: boolean
  customDiscountRate: number
  price: number
  isUseFirstOrderDiscount: boolean
  firstOrderDiscountRate: number | ''
  firstOrderPrice: number
  isRecommend: boolean
  /** The recommendation slot, 1 to 4. */
  sort: number | ''
  priceLevel: number
  /** Set by the editor; the server ignores it. */
  isEdit?: boolean
  /** The template has changed since the setting was saved. */
  priceIsUpdate?: boolean
  customDiscountRateIsUpdate?: boolean
  firstOrderDiscountRateIsUpdate?: boolean
  /** The saved rate is outside the template's range: the SKU is off sale. */
  customDiscountRateIsOut?: boolean
  firstOrderDiscountRateIsOut?: boolean
}

export interface C2cSkuTemplate {
  skuTemplateId: string
  name: string
  srvImg: string
  priceBase: number
  priceLevel: number
  isEnable: boolean
  customDiscountRateMin: number
  customDiscountRateMax: number
  firstOrderDiscountRateMin: number
  firstOrderDiscountRateMax: number
  srvC2cSku?: C2cSkuConfig
}

export interface C2cGameSkuData {
  confSkuNum: number
  skuTemplateNum: number
  skuTemplateList: C2cSkuTemplate[]
  recommendSkuList: { skuTemplateId: string; name: string; sort: number }[]
}

export interface C2cConfGame extends C2cGame {
  confSkuNum: number
  skuTemplateNum: number
  isConfOut: boolean
  skuList: { name: string }[]
}

export interface C2cGamerSkus {
  confSkuList: C2cConfGame[]
  tipsList: string[]
  isJoinedDiscountActivity: boolean
}

export interface C2cSrvconfApi {
  'GET /c2c/srvconf/gamerSkus': { reply: C2cGamerSkus }
  'GET /c2c/srvconf/allGames': { reply: C2cGame[] }
  'GET /c2c/srvconf/skuListOfGame/:gameId': { reply: C2cGameSkuData }
  /** Replaces the game's set: what is left out is disabled. */
  'POST /c2c/srvconf/saveSkus': { input: { gameId: Id; skuList: C2cSkuConfig[] } }
  'POST /c2c/srvconf/changeGamerJoinedDiscountActivity': { input: { isJoinedDiscountActivity: boolean } }
  'POST /c2c/srvconf/delUpdateTips/:gameId': { reply: void }
  'POST /c2c/srvconf/closeUpdateTips': { reply: void }
  /** HTML; the kind is "firstOrder" or "recommend". */
  'GET /c2c/sku/intro/:kind': { reply: string }
}

declare module './contract' {
  interface Endpoints extends C2cSrvconfApi {}
}
