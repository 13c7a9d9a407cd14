import type { ApiResult } from '@/api/common'
import type { OrderPayStatus, PayInfo, PayInfoRequest, PayType } from '@/api/orderPayment'
import type { PayPlatform } from '@/api/recharge'

/** How one kind of order is paid through WeChat Pay or Alipay: its requests and pages. */
export interface PaidOrders<Status extends OrderPayStatus = OrderPayStatus> {
  payInfo: (request: PayInfoRequest) => Promise<ApiResult<PayInfo>>
  payStatus: (orderId: string) => Promise<ApiResult<Status>>
  cancelPay: (orderId: string) => Promise<unknown>
  /** The path of the server's Alipay page, below the API's base. */
  alipayPage: string
  resultPage: (orderId: string) => string
  detailPage: (orderId: string) => string
  /** Where a payment that can't be confirmed leads. */
  listPage: string
}

export const payTypes: Record<PayPlatform, PayType> = { WechatPay: 'WX', AliPay: 'ZFB' }
