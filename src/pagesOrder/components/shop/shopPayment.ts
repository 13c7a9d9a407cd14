import type { PaidOrders } from '@/components/pay/paidOrders'
import { link } from '@/utils/navigation/link'
import { http } from '@/utils/network/http'

export const shopPayment: PaidOrders = {
  payInfo: request => http.post('/shopOrder/queryPayInfo', request),
  payStatus: orderId => http.get('/shopOrder/queryPayStatus/:orderId', { orderId }),
  cancelPay: orderId => http.post('/shopOrder/cancelPay/:orderId', { orderId }),
  alipayPage: '/shopOrder/queryZfbAppPayInfo',
  resultPage: orderId => link('/pagesOrder/shopOrderPaySuccess', { orderId }),
  detailPage: orderId => link('/pagesOrder/shopOrderDetail', { orderId }),
  listPage: '/pagesOrder/shopOrderIndex',
}
