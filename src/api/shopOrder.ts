import type { BuyLimit, ProductProp } from './product'

/** What is ordered. */
export interface ShopOrderProduct {
  skuId: string
  quantity: number
}

export interface ShopOrderPriceItem extends ShopOrderProduct, BuyLimit {
  productId: string
  productName: string
  productFaceImg: string
  /** The chosen values; may be empty. */
  skuSpec?: string
  summary?: string
  /** In yuan. */
  unitPrice: number | string
  minBuyQuantity?: number | null
  /** "mv_server_role": delivered to a game role of the member account. */
  inputType?: string
  gameId: string
  gameName: string
}

/** Amounts in yuan. */
export interface ShopOrderPriceCalc {
  payAmount: number | string
  totalMemberCardDiscountAmount: number | string
  totalCampaignDiscountAmount: number | string
  totalCouponDiscountAmount: number | string
  orderPriceItems?: ShopOrderPriceItem[]
  /** All that the order contains. */
  productProps?: ProductProp[]
}

export interface ShopOrderApi {
  'POST /shopOrder/calcPrice': { input: { products: ShopOrderProduct[] }; reply: ShopOrderPriceCalc }
}

declare module './contract' {
  interface Endpoints extends ShopOrderApi {}
}
