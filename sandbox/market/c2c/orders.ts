import { notFound, Refusal } from '../../reply'
import type { World } from '../../world'
import type { C2cReview } from '../catalogue'
import { createLifeCycle } from '../lifeCycle'
import { announce } from './announce'
import { isReturned, sideOf, stateNames, titleOf, type Order, type Proof, type Side, type Statement } from './order'
import { confirmTerms, refused, type Terms } from './pricing'
import { table, type Row } from './table'

/** The calls that bring nothing but the order's id. */
export type PlainAction =
  'cancel' | 'confirmAccept' | 'rejectAccept' | 'confirmFinish' | 'agreeRefund' | 'customerCancelRefund'

const notNow = ({ state }: Order) => refused(`订单${stateNames[state]}，无法进行此操作`)

/** All C2C orders and what can be done with them. People, seeds and autoplay all come through here. */
export function createOrders(world: World) {
  const { clock, chat, ledger, coupons, catalogue, refunds } = world
  const orders = new Map<string, Order>()
  const all = () => [...orders.values()]

  function moveMoney({ orderId, sellerId, hold, discount }: Order, money: Row['money']) {
    if (money === 'halt') hold.halt()
    if (money === 'earn')
      hold.earn(sellerId, { link: { text: '查看订单', url: `/pagesC2cOrder/srv/detail?orderId=${orderId}` } })
    if (money === 'back') {
      hold.back()
      if (discount?.type === 'coupon') coupons.giveBack(discount.coupon)
    }
  }

  const lifeCycle = createLifeCycle<Order, Row>(clock, {
    table,
    refusal: notNow,
    before(order, { action, money, cause, to }) {
      if (action === 'confirmAccept' && catalogue.sellers.get(order.sellerId)?.contract === 'NEED_RESIGN')
        throw new Refusal('esign.need_resign', '权益合同已更新，请重新签约')
      moveMoney(order, money)
      order.cause = cause
      if (to === 'FINISH') order.finishedAt ??= clock.now()
    },
    announce: (order, _, by) => announce(world, order, by),
  })
  const dated = <Fields>(fields: Fields) => ({ ...fields, at: clock.now() })

  function create(buyerId: string, terms: Terms): Order {
    const { sku, total, discount, payAmount } = confirmTerms(world, buyerId, terms)
    const { productName, name: skuName, faceImg: productImg } = sku.template
    const orderId = String(2_600_000_001 + orders.size)
    const summary = titleOf({ productName, skuName })
    const hold = ledger.pay(buyerId, payAmount, { type: '陪练订单', summary, facts: { 订单编号: orderId } })
    if (discount?.type === 'coupon') coupons.use(discount.coupon)
    const order: Order = {
      orderId,
      state: 'MATCH',
      enteredAt: clock.now(),
      createdAt: clock.now(),
      buyerId,
      sellerId: sku.sellerId,
      skuId: sku.skuId,
      productName,
      skuName,
      productImg,
      total,
      discount,
      hold,
      deletedBy: [],
    }
    orders.set(orderId, order)
    lifeCycle.start(order)
    announce(world, order, 'buyer')
    return order
  }

  catalogue.connect({
    isInService: sellerId => all().some(order => order.sellerId === sellerId && order.state === 'SERVICE'),
    hasOrdered: (buyerId, sellerId) =>
      all().some(order => order.buyerId === buyerId && order.sellerId === sellerId && !isReturned(order)),
  })

  return {
    /** Oldest first. */
    all,
    get: (orderId: string) => orders.get(orderId),
    /** The orders that a gamer bought or sold and hasn't deleted, newest first. */
    of: (gamerId: string, side: Side) =>
      all()
        .filter(order => sideOf(order, gamerId) === side && !order.deletedBy.includes(side))
        .reverse(),
    /** An order and the side that this gamer has in it. For everybody else it doesn't exist. */
    mustFind(orderId: string, gamerId: string): [Order, Side] {
      const order = orders.get(orderId)
      const side = order && sideOf(order, gamerId)
      if (!order || !side || order.deletedBy.includes(side)) throw notFound('订单不存在')
      return [order, side]
    },
    canRefund: (order: Order) => lifeCycle.can(order, 'buyer', 'applyRefund'),

    create,
    move: (order: Order, by: Side, action: PlainAction) => lifeCycle.move(order, by, action),
    uploadProof: (order: Order, by: Side, proof: Proof) =>
      lifeCycle.move(order, by, 'uploadScreenshot', () => (order.proof = dated(proof))),
    applyRefund: (order: Order, by: Side, reason: string, content: string) =>
      lifeCycle.move(order, by, 'applyRefund', () => {
        const { buyerId, sellerId, hold } = order
        const request = { buyerId, sellerId, reason, content, amount: hold.amount, images: '', createdAt: clock.now() }
        order.refund = refunds.open({ type: 'APPEAL', ...request })
      }),
    rejectRefund: (order: Order, by: Side, statement: Statement) =>
      lifeCycle.move(order, by, 'rejectRefund', () => (order.rejection = dated(statement))),
    appeal: (order: Order, by: Side, statement: Statement) =>
      lifeCycle.move(order, by, 'customerAppeal', () => (order.appeal = dated(statement))),
    decideAppeal: (order: Order, action: 'supportBuyer' | 'supportSeller', remark?: string) =>
      lifeCycle.move(order, 'staff', action, () => {
        const usual = action === 'supportBuyer' ? '经核实，同意退款。' : '经核实，服务已完成，不予退款。'
        order.refund!.decision = dated({ remark: remark || usual })
      }),
    refundByStaff: (order: Order) => lifeCycle.move(order, 'staff', 'refund'),

    review(order: Order, by: Side, review: Pick<C2cReview, 'star' | 'content' | 'tags'>) {
      const { orderId, buyerId, sellerId } = order
      if (by !== 'buyer' || order.state !== 'FINISH') throw notNow(order)
      if (catalogue.reviews.c2c.ofOrder(orderId)) throw refused('该订单已经评价过了')
      catalogue.reviews.c2c.add({ ...review, orderId, buyerId, sellerId, createdAt: clock.now() })
      chat.changeCard(order.commentCardId!, { star: review.star })
    },
    /** Hides a cancelled order from this side. */
    delete(order: Order, by: Side) {
      if (order.state !== 'CANCEL') throw notNow(order)
      order.deletedBy.push(by)
    },
  }
}
export type Orders = ReturnType<typeof createOrders>
