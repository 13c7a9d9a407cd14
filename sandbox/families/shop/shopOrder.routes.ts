/*
 * Prices, places, cancels and lists shop orders, and hands payment to the shared handlers bound to
 * the same order store. A new order passes through mustOrderLines, the offer checks and the price
 * comparison, and only then changes anything. Routes that take an order id look it up among the
 * caller's own orders.
 */
import type { ShopOrderApi, ShopOrderCreateRequest } from '../../../src/api/shopOrder'
import type { Input } from '../../input'
import { payHandlers } from '../../market/channelPayment'
import { toCents } from '../../market/money'
import { paged } from '../../paging'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import type { Gamer, World } from '../../world'
import { mustBeMember } from '../members/members'
import { rolesOf } from '../members/roles'
import { availableBuyNum, isReplaced } from './limits'
import { statuses, statusOf, toOrder, type OrderLine } from './orders'
import { mustOrderLines, priceOf, toPriceCalc } from './pricing'

/** A line of an order that is being placed, with the game role that gets it. A limit counts all SKUs of a product. */
function mustBeOffered(
  world: World,
  me: Gamer,
  line: OrderLine,
  lines: OrderLine[],
  request: Input<ShopOrderCreateRequest['products'][number]>,
): OrderLine {
  const { product, quantity } = line
  const { minBuyQuantity = 1, limit, isGift, gameId } = product
  if (quantity < minBuyQuantity) throw new Refusal('shopOrder.minimum', `${minBuyQuantity}件起售`)
  // Products are compared by identity, so lines must hold the world's own objects. One black and
  // two white of a product add up to 3, which is refused when 2 are left.
  const bought = lines.reduce((sum, other) => (other.product === product ? sum + other.quantity : sum), 0)
  if (limit && bought > availableBuyNum(world, product, me.gamerId))
    throw new Refusal('shopOrder.limit', '已超出限购规则')
  if (!isGift) return line
  mustBeMember(world, me.gamerId)
  // The chosen role is only in the form fields of the request, which is why the request comes
  // along with the line.
  const roleId = request
    .records('inputJson')
    .find(field => field.text('code') === 'roleId')
    ?.text('value')
  // Searching the caller's roles for this game refuses a role id of another account or game.
  const role = rolesOf(me, gameId).find(one => one.roleId === roleId)
  if (!role) throw new Refusal('shopOrder.role', '请先绑定角色')
  return { ...line, role }
}

export default serve<ShopOrderApi>(sandbox => {
  const { world } = sandbox
  const { orders } = world.shop
  const { payInfo, payStatus, alipayPage } = payHandlers(sandbox, orders)

  // calcPrice skips mustBeOffered, so a basket can be priced before a role is chosen.
  return {
    'POST /shopOrder/calcPrice': ({ me, input }) =>
      toPriceCalc(world, me, mustOrderLines(world, me, input.records('products'))),
    'POST /shopOrder/create': ({ me, input }) => {
      const requests = input.records('products')
      // Lines and requests are paired by index, so mustOrderLines has to return one line per
      // request in the same order.
      const lines = mustOrderLines(world, me, requests).map((line, i, all) =>
        mustBeOffered(world, me, line, all, requests[i]!),
      )
      const { pay } = priceOf(world, me, lines)
      // Compared in cents against a fresh calculation. A missing amount counts as 0 and is refused
      // unless the order costs nothing.
      if (toCents(input.number('payAmount') ?? 0) !== pay)
        throw new Refusal('shopOrder.priceChanged', '价格已更新，请确认后再支付')
      const payType = input.oneOf('payType', ['WX', 'ZFB'], '请选择支付方式')

      // Runs after every check above, so a refused request leaves the earlier orders as they were.
      for (const order of orders.of(me.gamerId)) if (isReplaced(order, lines)) orders.cancel(order)
      return orders.create({ gamerId: me.gamerId, title: lines[0]!.product.name, amount: pay, payType, lines }).orderId
    },
    'POST /shopOrder/queryPayInfo': payInfo,
    'GET /shopOrder/queryZfbAppPayInfo': { public: alipayPage },
    'GET /shopOrder/queryPayStatus/:orderId': call => ({ platformPayStatus: payStatus(call).platformPayStatus }),
    'POST /shopOrder/cancelPay/:orderId': ({ me, input }) => {
      const order = orders.mustOwn(me.gamerId, input.must('orderId'))
      // Must come before giveUp, so that a paid order is refused here.
      orders.mustBeUnpaid(order)
      orders.giveUp(order)
    },
    'POST /shopOrder/getMyOrderList': ({ me, input }) => {
      const status = input.oneOf('status', ['ALL', ...statuses], '订单状态不正确')
      // The status is worked out for the current sandbox time, so an order can change lists when
      // the clock moves.
      const found = orders
        .of(me.gamerId)
        .filter(order => status === 'ALL' || statusOf(order, world.clock.now()) === status)
      return paged(input, found, 'orderId', order => toOrder(world, order))
    },
    'GET /shopOrder/getDetail/:orderId': ({ me, input }) =>
      toOrder(world, orders.mustOwn(me.gamerId, input.must('orderId'))),
  }
})
