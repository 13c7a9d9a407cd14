import { chatUser } from '../../chat/users'
import { DAY, HOUR, MINUTE } from '../../clock'
import type { World } from '../../world'
import { BUTLER, FIRST } from '../../world/accounts'
import { defineArea } from '../../world/area'
import { createButlerOrders, type ButlerOrders } from './orders'
import { sampleTerms } from './samples'
import type { Action } from './table'

declare module '../../world/area' {
  interface Areas {
    butlerOrders: ButlerOrders
  }
}

/** One order in each state, with ids from 720001, and what the buyer did. */
const stories: [ago: number, requirements: string, actions: Action[]][] = [
  [16 * DAY, '性别：不限\n更多要求：带我和两位朋友过周常副本', ['pay', 'finish']],
  [9 * DAY, '技能类型：娱乐型\n更多要求：周末下午一起跑图', []],
  [2 * DAY, '技能类型：技术型\n更多要求：竞技场冲榜，全程语音', ['pay', 'applyRefund']],
  [4 * HOUR, '性别：女生\n更多要求：生日局，希望气氛热闹一点', ['pay']],
  [MINUTE, '技能类型：娱乐型\n更多要求：新版本剧情，不要剧透', []],
]

function seed(orders: ButlerOrders, world: World) {
  const { chat, clock, ledger } = world
  const [buyerId, butlerId] = [world.gamerByTel(FIRST)!.gamerId, world.gamerByTel(BUTLER)!.gamerId]
  for (const [ago, requirements, actions] of stories) {
    clock.past(ago, () => {
      const order = orders.create(butlerId, sampleTerms(world, buyerId, requirements))
      // The past leaves the balance as it was.
      if (actions.includes('pay')) ledger.deposit(buyerId, order.price, { type: '充值', summary: '微信充值' })
      for (const action of actions) {
        orders.move(order, 'buyer', action)
        clock.advance(3 * HOUR)
      }
    })
  }
  chat.clearUnread(chat.room(chatUser(buyerId), `C2C${chatUser(butlerId)}`))
}

export default defineArea('butlerOrders', world => {
  const orders = createButlerOrders(world)
  world.staff.register('butler', {
    agree: id => orders.move(orders.must(id), 'staff', 'agree'),
    refuse: (id, input) => orders.refuseRefund(orders.must(id), input.text('remark')),
    refund: id => orders.move(orders.must(id), 'staff', 'refund'),
  })
  seed(orders, world)
  return orders
})
