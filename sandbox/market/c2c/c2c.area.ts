import { Refusal } from '../../reply'
import { defineArea } from '../../world/area'
import { createOrders, type Orders } from './orders'
import { seedOrders } from './seed'

declare module '../../world/area' {
  interface Areas {
    c2c: Orders
  }
}

export default defineArea('c2c', world => {
  const orders = createOrders(world)
  seedOrders(orders, world)

  function mustOrder(orderId: string) {
    const order = orders.get(orderId)
    if (!order) throw new Refusal('data_not_found', '订单不存在')
    return order
  }
  world.staff.register('c2c', {
    agree: (orderId, input) => orders.decideAppeal(mustOrder(orderId), 'supportBuyer', input.text('remark')),
    refuse: (orderId, input) => orders.decideAppeal(mustOrder(orderId), 'supportSeller', input.text('remark')),
    refund: orderId => orders.refundByStaff(mustOrder(orderId)),
  })

  return orders
})
