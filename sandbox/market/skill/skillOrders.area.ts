import { DAY, HOUR } from '../../clock'
import type { World } from '../../world'
import { defineArea } from '../../world/area'
import { picture } from '../../world/random'
import { createSkillOrders, type SkillOrders } from './orders'
import type { SkillOrder } from './table'

declare module '../../world/area' {
  interface Areas {
    skillOrders: SkillOrders
  }
}

const statement = { text: '约好的时间一直没有上线。', imgs: [picture('photo', 710, 1280, 720)] }

function seed(orders: SkillOrders, { clock, coupons, ledger, catalogue }: World) {
  function buy(buyerId: string, skillsrvId: string, couponId?: string) {
    const specId = catalogue.mustSkillService(skillsrvId).specs[0]!.id
    const order = orders.create(buyerId, { skillsrvId, specId, quantity: 1, couponId })
    // The past leaves the balance as it was.
    ledger.deposit(buyerId, order.hold.amount, { type: '充值', summary: '支付宝充值' })
    return order
  }
  const appeal = (order: SkillOrder) => orders.appeal(order, order.buyerId, '对方未提供服务', statement)

  // The first account's: 710001 is settled, 710002 can be reviewed or appealed, 710003 waits for the seller's answer.
  clock.past(18 * DAY, () => buy('20001', '6104', coupons.redeem('20001', 'XINREN3').id))
  clock.past(30 * HOUR, () => buy('20001', '6104'))
  clock.past(3 * HOUR, () => appeal(buy('20001', '6104')))

  // The seller to try has a settlement of each status.
  clock.past(36 * DAY, () => buy('20037', '6101'))
  clock.past(12 * DAY, () => {
    const order = buy('20034', '6101')
    clock.advance(2 * DAY)
    appeal(order)
    orders.decide(order, 'agree')
  })
  clock.past(2 * DAY, () => {
    const order = buy('20040', '6101')
    clock.advance(40 * HOUR)
    appeal(order)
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
