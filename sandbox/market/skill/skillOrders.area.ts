import { DAY, HOUR } from '../../clock'
import type { World } from '../../world'
import { FIRST } from '../../world/accounts'
import { defineArea } from '../../world/area'
import { picture } from '../../world/random'
import { createSkillOrders, type SkillOrders } from './orders'

declare module '../../world/area' {
  interface Areas {
    skillOrders: SkillOrders
  }
}

/** The first account's orders: 710001 is settled, 710002 can be reviewed or appealed, 710003 waits for the seller. */
function seed(orders: SkillOrders, { clock, coupons, ledger, catalogue, gamerByTel }: World) {
  const buyerId = gamerByTel(FIRST)!.gamerId
  const { skillsrvId, specs } = catalogue.mustSkillService('6104')
  function buy(couponId?: string) {
    const order = orders.create(buyerId, { skillsrvId, specId: specs[0]!.id, quantity: 1, couponId })
    // The past leaves the balance as it was.
    ledger.deposit(buyerId, order.hold.amount, { type: '充值', summary: '支付宝充值' })
    return order
  }
  clock.past(18 * DAY, () => buy(coupons.redeem(buyerId, 'XINREN3').id))
  clock.past(30 * HOUR, buy)
  clock.past(3 * HOUR, () => {
    const statement = { text: '约好的时间一直没有上线。', imgs: [picture('photo', 710, 1280, 720)] }
    orders.appeal(buy(), buyerId, '对方未提供服务', statement)
  })
}

export default defineArea('skillOrders', world => {
  const orders = createSkillOrders(world)
  world.staff.register('skill', {
    agree: id => orders.decide(orders.must(id), 'agree'),
    refuse: id => orders.decide(orders.must(id), 'refuse'),
  })
  seed(orders, world)
  return orders
})
