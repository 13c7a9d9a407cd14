import type { World } from '../world'
import { isOpen } from './c2c/order'

/** Whether the two need their chat for an order in progress. Those of a standard order have its group. */
export function areTrading({ c2c, skillOrders, butlerOrders }: World, one: string, other: string): boolean {
  const isTheirs = (buyerId: string, sellerId: string) =>
    (buyerId === one && sellerId === other) || (buyerId === other && sellerId === one)
  return (
    c2c.all().some(order => isTheirs(order.buyerId, order.sellerId) && isOpen(order)) ||
    skillOrders.all.some(
      order => isTheirs(order.buyerId, order.sellerId) && order.state !== 'FINISH' && order.state !== 'REFUND',
    ) ||
    butlerOrders.all.some(
      order => isTheirs(order.buyerId, order.butlerId) && order.state !== 'FINISH' && order.state !== 'CANCEL',
    )
  )
}
