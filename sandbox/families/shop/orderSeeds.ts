import { DAY, HOUR, type Clock } from '../../clock'
import type { ChannelOrders } from '../../market/channelOrders'
import type { OrderedGoods, OrderLine, ShopOrderRecord } from './orders'
import { skusOf } from './rows'
import type { Product } from './shop.area'

const address = { address: '上海市浦东新区星河路88号3栋1201室', name: '阿柚', mobile: '138****0001' }

/** The first account's orders: one in every state, and enough finished ones for a second page. */
export function seedOrders(clock: Clock, orders: ChannelOrders<OrderedGoods>, products: Product[]) {
  function line(productId: string, quantity: number): OrderLine {
    const product = products.find(one => one.productId === productId)!
    const { skuId, spec = '' } = skusOf(product)[0]!
    return { product, skuId, spec, unitPrice: product.price, quantity }
  }
  function order(
    ago: number,
    goods: Record<string, number>,
    finish: (order: ShopOrderRecord) => void,
    changes?: Partial<OrderedGoods>,
  ) {
    const lines = Object.entries(goods).map(([productId, quantity]) => line(productId, quantity))
    const amount = lines.reduce((sum, { unitPrice, quantity }) => sum + unitPrice * quantity, 0)
    const draft = { gamerId: '20001', title: lines[0]!.product.name, amount, payType: 'WX', lines, ...changes } as const
    clock.past(ago, () => finish(orders.create(draft)))
  }
  /** Its goods were issued long ago, so nothing follows. */
  const paid = (one: ShopOrderRecord) => void Object.assign(one, { state: 'PAID', paidAt: one.createdAt })

  for (let i = 0; i < 5; i++) order((90 - i * 10) * DAY, { [`10020${i}`]: 1 + (i % 3) }, paid)
  order(30 * DAY, { 100111: 2, 100105: 1 }, paid, { address })
  order(12 * DAY, { 100105: 1 }, paid, { address })
  order(5 * DAY, { 100111: 1 }, () => {})
  order(4 * DAY, { 100104: 1 }, paid, { address })
  order(DAY, { 100111: 3 }, paid, { address })
  order(HOUR, { 100114: 1 }, one => orders.begin(one, 'ZFB'))
  order(HOUR / 2, { 100105: 1, 100109: 1 }, () => {})
  // The weekly offer is used up, the monthly one in part.
  order(0, { 100103: 2, 100110: 20 }, paid)
}
