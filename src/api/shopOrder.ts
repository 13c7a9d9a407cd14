import type { PageQuery } from './common'
import type { OrderPayStatus, PayInfo, PayInfoRequest, PayScene, PayType } from './orderPayment'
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

export interface ShopOrderCreateRequest {
  /** As last priced. */
  payAmount: number | string
  /** Each with the game role that gets it, field by field. */
  products: (ShopOrderProduct & { productId: string; inputJson: { code: string; value: unknown }[] })[]
  remark: string
  payType: PayType
  scene: PayScene
}

export type ShopOrderStatus =
  | 'WAIT_PAY'
  /** Handed to a pay channel, whose outcome isn't known. */
  | 'PAYING'
  | 'WAIT_SHIP'
  | 'WAIT_RECEIPT'
  | 'NONE_COMMENT'
  | 'FINISH'
  | 'CANCEL'

export interface ShopOrderItem {
  productId: string
  productName: string
  productFaceImg: string
  unitPrice: number | string
  skuSpec?: string
  quantity: number
  /** "XN": virtual goods. */
  productType?: string
}

export interface ShopOrder {
  orderId: string
  status: ShopOrderStatus
  originStatusDes: string
  /** Seconds left to pay. */
  payCutoffDt?: number
  payAmount: number | string
  createDt: string
  receiptAddressInfo?: { address: string; name: string; mobile: string }
  orderItems?: ShopOrderItem[]
  totalQuantity?: number
}

export interface ShopOrderApi {
  'POST /shopOrder/calcPrice': { input: { products: ShopOrderProduct[] }; reply: ShopOrderPriceCalc }
  /** Replies with the order's id. */
  'POST /shopOrder/create': { input: ShopOrderCreateRequest; reply: string }
  'POST /shopOrder/queryPayInfo': { input: PayInfoRequest; reply: PayInfo }
  'GET /shopOrder/queryPayStatus/:orderId': { reply: OrderPayStatus }
  /** Ends the payment. The order can be paid again. */
  'POST /shopOrder/cancelPay/:orderId': {}
  /** A web page. */
  'GET /shopOrder/queryZfbAppPayInfo': { input: { orderId: string; gamerId: string }; reply: Response }
  'POST /shopOrder/getMyOrderList': { input: PageQuery & { status: ShopOrderStatus | 'ALL' }; reply: ShopOrder[] }
  'GET /shopOrder/getDetail/:orderId': { reply: ShopOrder }
}

declare module './contract' {
  interface Endpoints extends ShopOrderApi {}
}
