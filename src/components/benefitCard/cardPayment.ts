import type { BenefitCardPayStatus } from '@/api/benefitCard'
import type { PaidOrders } from '@/components/pay/paidOrders'
import { link } from '@/utils/navigation/link'
import { http } from '@/utils/network/http'

/** The purchase records among my benefit cards. */
export const CARD_ORDERS = link('/pagesOrder/benefitCard/myBenefitCard', { index: 2 })

export const cardPayment: PaidOrders<BenefitCardPayStatus> = {
  payInfo: request => http.post('/benefitCard/order/getPayInfo', request),
  payStatus: orderId => http.get('/benefitCard/order/queryPayStatus/:orderId', { orderId }),
  cancelPay: orderId => http.post('/benefitCard/order/cancelPay/:orderId', { orderId }),
  alipayPage: '/benefitCard/order/queryZfbAppPayInfo',
  resultPage: orderId => link('/pagesOrder/benefitCard/paySuccess', { orderId }),
  detailPage: orderId => link('/pagesOrder/benefitCard/buyRecordDetail', { orderId }),
  listPage: CARD_ORDERS,
}
