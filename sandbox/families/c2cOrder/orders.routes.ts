/*
 * Serves the purchase of a C2C service, the lists and counts of orders, and the moves of an order
 * without a dispute. The routes read the form and find the order with the caller's side in it;
 * `c2c` then carries out the change. Replies are built for that side, so buyer and seller share
 * most of the code, with the side passed as an argument.
 */
import type { C2cOrderApi, C2cOrderCreate, C2cOrderQuery } from '../../../src/api/c2cOrder'
import { chatUser } from '../../chat/users'
import type { Input } from '../../input'
import { isOpen, otherSide, partyOf, titleOf, type Order, type Side } from '../../market/c2c/order'
import { quote, refused, type Terms } from '../../market/c2c/pricing'
import { mustBeAmount } from '../../market/money'
import { paged } from '../../paging'
import { serve, type Call } from '../../routes'
import { contains, matches } from '../../search'
import { formImages, formText, orderIn, plainMove, type OrderCall } from './calls'
import { statusOf, toOrder, toPrepared } from './rows'

/**
 * What the buyer agreed to pay, as the request states it. Only the form is checked here; whether
 * price and version are still current is decided with the order, where a stale one is refused.
 */
function termsOf(input: Input<C2cOrderCreate>): Terms {
  const price = input.number('price')
  return {
    skuId: input.must('skuId'),
    skuVersion: Number(input.must('skuVersion')),
    choice: input.text('couponId'),
    // A coupon can make an order free.
    payAmount: price === 0 ? 0 : mustBeAmount(price),
  }
}

/** Buying a C2C service, reading the orders, and their way to the end when nothing goes wrong. */
export default serve<C2cOrderApi>(({ world }) => {
  const { c2c } = world

  // One match is enough. The nickname is the other party's, so searching for one's own doesn't
  // find every order.
  function isFound(order: Order, side: Side, keyword: string) {
    const { nickName } = world.gamers.get(partyOf(order, otherSide(side)))!
    return [nickName, order.buyerId, order.sellerId, titleOf(order), order.orderId].some(text =>
      contains(text, keyword),
    )
  }
  // The side is fixed when the route is set up, the rest comes with the call. Filtering happens
  // before paging, so pages are cut from the matches only.
  const list =
    (side: Side) =>
    ({ me, input }: Call<C2cOrderQuery>) => {
      const status = input.text('queryStatus')
      const orders = c2c
        .of(me.gamerId, side)
        .filter(order => matches(status, statusOf(order).status) && isFound(order, side, input.text('keyword')))
      return paged(input, orders, 'orderId', order => toOrder(world, order, side))
    }
  // Serves both parties: the side comes from the order and the caller, not from the route.
  const read = (call: OrderCall) => toOrder(world, ...orderIn(c2c, call))
  const remove = (owner: Side) => (call: OrderCall) => {
    const [order, side] = orderIn(c2c, call)
    // The order is looked up first, so a stranger is told that it doesn't exist, while the other
    // party gets this refusal.
    if (side !== owner) throw refused('不能替对方删除订单')
    c2c.delete(order, side)
  }
  const openOrders = (gamerId: string, side: Side) => c2c.of(gamerId, side).filter(isOpen)

  return {
    'POST /c2c/order/prepare': ({ me, input }) =>
      toPrepared(world, quote(world, me.gamerId, input.must('skuId'), input.text('couponId'))),
    'POST /c2c/order/create': ({ me, input }) => {
      const { orderId, sellerId } = c2c.create(me.gamerId, termsOf(input))
      return { orderId, gamerImAccount: chatUser(sellerId) }
    },

    'POST /c2c/order/customerlist': list('buyer'),
    'POST /c2c/order/srvlist': list('seller'),
    'GET /c2c/order/:orderId/info': read,
    'GET /c2c/order/:orderId/infoForList': read,
    'GET /c2c/order/statisticsInProgressOrderCount': ({ me: { gamerId } }) => {
      // Standard orders are kept apart from C2C orders, and the reply carries both pairs of
      // counts.
      const standard = world.stdsrv.countInProgress(gamerId)
      return {
        c2cOrderNum: openOrders(gamerId, 'buyer').length,
        c2cOrderAcceptOrderNum: openOrders(gamerId, 'seller').length,
        srvOrderNum: standard.placed,
        srvOrderAcceptOrderNum: standard.accepted,
      }
    },
    'GET /c2c/order/getOpponentIdFromUnFinishedOrders': ({ me: { gamerId } }) => [
      ...new Set([
        ...openOrders(gamerId, 'buyer').map(order => order.sellerId),
        ...openOrders(gamerId, 'seller').map(order => order.buyerId),
      ]),
    ],

    'POST /c2c/order/cancel/:orderId': plainMove(c2c, 'cancel'),
    'POST /c2c/order/confirmAccept/:orderId': plainMove(c2c, 'confirmAccept'),
    'POST /c2c/order/rejectAccept/:orderId': plainMove(c2c, 'rejectAccept'),
    'POST /c2c/order/uploadScreenshot': call =>
      c2c.uploadProof(...orderIn(c2c, call), {
        text: formText(call.input, 'screenshotDesc', '请填写文字说明~'),
        images: formImages(call.input, 'screenshots', '请上传凭证图片~'),
      }),
    'POST /c2c/order/confirmFinish/:orderId': plainMove(c2c, 'confirmFinish'),
    'POST /c2c/order/customerDeleteOrder/:orderId': remove('buyer'),
    'POST /c2c/order/qvpDeleteOrder/:orderId': remove('seller'),
  }
})
