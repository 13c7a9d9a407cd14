import { bus } from '@/utils/bus'
import { http } from '@/utils/network/http'

/** Shows no toast of its own: the failure may be `needsResign`. */
export async function confirmAccept(orderId: string) {
  await http.post('/c2c/order/confirmAccept/:orderId', { orderId }, { showToast: false })
  bus.emit('c2c_order_answered', orderId)
}

export async function rejectAccept(orderId: string) {
  await http.post('/c2c/order/rejectAccept/:orderId', { orderId })
  bus.emit('c2c_order_answered', orderId)
}
