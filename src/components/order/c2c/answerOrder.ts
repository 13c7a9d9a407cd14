import { bus } from '@/utils/bus'
import { http } from '@/utils/network/http'
import { postOnce } from '@/utils/network/postOnce'

/** After a lost answer, the next try is told that the order is accepted. */
export async function confirmAccept(orderId: string) {
  await postOnce('/c2c/order/confirmAccept/:orderId', { orderId })
  bus.emit('c2c_order_answered', orderId)
}

export async function rejectAccept(orderId: string) {
  await http.post('/c2c/order/rejectAccept/:orderId', { orderId })
  bus.emit('c2c_order_answered', orderId)
}
