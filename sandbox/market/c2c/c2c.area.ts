import { mustExist } from '../../reply'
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

  const mustOrder = (orderId: string) => mustExist(orders.get(orderId), '订单不存在')
  world.staff.register('c2c', {
    agree: (orderId, input) => orders.decideAppeal(mustOrder(orderId), 'supportBuyer', input.text('remark')),
    refuse: (orderId, input) => orders.decideAppeal(mustOrder(orderId), 'supportSeller', input.text('remark')),
    refund: orderId => orders.refundByStaff(mustOrder(orderId)),
  })

  return orders
})
