import { chatUser } from '../../chat/users'
import { DAY, HOUR, MINUTE, SECOND } from '../../clock'
import type { World } from '../../world'
import { FIRST } from '../../world/accounts'
import { FIRST_ORDER } from '../catalogue/discounts'
import { isOnSale, priceOf } from '../catalogue/skus'
import type { Order } from './order'
import type { Orders } from './orders'
import { quote } from './pricing'
import { sampleAppeal, sampleProof, sampleRejection } from './samples'

type Step = (orders: Orders, order: Order) => void

const accept: Step = (orders, order) => orders.move(order, 'seller', 'confirmAccept')
const cancel: Step = (orders, order) => orders.move(order, 'buyer', 'cancel')
const prove: Step = (orders, order) => orders.uploadProof(order, 'seller', sampleProof(order))
const finish: Step = (orders, order) => orders.move(order, 'buyer', 'confirmFinish')
const review: Step = (orders, order) =>
  orders.review(order, 'buyer', { star: 5, content: '配合很默契，下次还找你。', tags: ['技术在线', '很有耐心'] })
const complain: Step = (orders, order) => orders.applyRefund(order, 'buyer', '服务时长不足', '说好的时间没有玩够。')
const agree: Step = (orders, order) => orders.move(order, 'seller', 'agreeRefund')
const reject: Step = (orders, order) => orders.rejectRefund(order, 'seller', sampleRejection(order))
const appeal: Step = (orders, order) => orders.appeal(order, 'buyer', sampleAppeal(order))
const supportBuyer: Step = (orders, order) => orders.decideAppeal(order, 'supportBuyer')

const PAUSE = 8 * MINUTE
/** They have no other part to play. */
const SELLERS = ['20034', '20038', '20039', '20040']

/** Oldest first. The open ones have most of their time limit left. */
const stories: [ago: number, seller: number, steps: Step[]][] = [
  [20 * DAY, 0, [accept, prove, finish, review]],
  [15 * DAY, 1, [accept, prove, complain, reject, appeal, supportBuyer]],
  [11 * DAY, 2, [cancel]],
  [8 * DAY, 3, []],
  [6 * DAY, 2, [accept, complain, agree]],
  [26 * HOUR, 0, [accept, prove, finish]],
  [9 * HOUR, 1, [accept, prove, complain, reject, appeal]],
  [5 * HOUR, 2, [accept, prove, complain, reject]],
  [3 * HOUR, 3, [accept, prove, complain]],
  [2 * HOUR, 0, [accept, prove]],
  [20 * MINUTE, 3, [accept]],
  [5 * SECOND, 0, []],
]

/** Gives the first account an order in each state. */
export function seedOrders(orders: Orders, world: World) {
  const { clock, chat, ledger, catalogue } = world
  const buyerId = world.gamerByTel(FIRST)!.gamerId
  const sellers = SELLERS.map(gamerId => catalogue.sellers.get(gamerId)!)
  const coins = ledger.coins(buyerId)

  for (const [index, [ago, seller, steps]] of stories.entries()) {
    const skus = sellers[seller]!.skus.filter(sku => isOnSale(sku) && priceOf(sku) <= 50_00)
    const { skuId, skuVersion } = skus[index % skus.length]!
    clock.past(ago, () => {
      const choice = quote(world, buyerId, skuId, FIRST_ORDER).discount ? FIRST_ORDER : ''
      const { payAmount } = quote(world, buyerId, skuId, choice)
      const order = orders.create(buyerId, { skuId, skuVersion, choice, payAmount })
      for (const step of steps) {
        clock.advance(PAUSE)
        step(orders, order)
      }
    })
  }

  // The past leaves the balance as it was, and nothing unread.
  clock.past(30 * DAY, () =>
    ledger.deposit(buyerId, coins - ledger.coins(buyerId), { type: '充值', summary: '微信充值' }),
  )
  for (const { gamerId } of sellers) chat.clearUnread(chat.room(chatUser(buyerId), `C2C${chatUser(gamerId)}`))
}
