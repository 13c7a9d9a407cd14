import type { Endpoint } from '../../../src/api/contract'
import { cast } from '../catalogue/seeds/cast'
import type { Move, MovesOf } from '../randomPlay/game'
import { isReturned, partyOf, stateNames, type Order, type Side, type State } from './order'
import { table, type Row } from './table'

const said = { reason: '其他', description: '说明', images: 'img/a.jpg,img/b.jpg' }

/** Names a row of the table by what an order shows after taking it. */
const outcome = (from: State, to: State, cause: Row['cause']) => [from, '>', to, cause].join(' ').trim()

const movesOf: MovesOf = game => {
  const { random, buyers, sandbox } = game
  const { c2c, catalogue, coupons } = sandbox.world
  const sellers = [cast.seller, cast.seller, cast.signature, cast.withoutCoupons, cast.exclusive]
  const everybody = [...buyers, ...sellers, cast.offline]
  const lastStates = new Map(c2c.all().map(order => [order, order.state]))
  let requests = 0

  async function buy() {
    const buyer = game.as(random.one(random.chance(0.9) ? buyers : everybody))
    const { skuId } = random.one(catalogue.sellers.get(random.chance(0.95) ? random.one(sellers) : cast.offline)!.skus)
    const { data } = await buyer.post('/c2c/order/prepare', { skuId, couponId: random.one([-1, -1, -2, '']) })
    const terms = {
      skuId,
      skuVersion: data?.skuInfo.skuVersion ?? 1,
      price: data?.payAmount ?? '50.00',
      couponId: data?.couponInfo?.couponId ?? (data?.isUseFirstOrderDiscount ? -2 : ''),
      requestId: random.chance(0.05) ? requests : ++requests,
    }
    return buyer.send('POST /c2c/order/create', game.spoil(terms))
  }

  /** Mostly an order in a state that fits. */
  const pick = (states: readonly State[]) =>
    game.recent(random.chance(0.8) ? c2c.all().filter(order => states.includes(order.state)) : c2c.all())
  const statesOf = (action: Row['action']) => table.filter(row => row.action === action).flatMap(row => row.from)

  const call =
    (endpoint: Endpoint, side: Side, states: readonly State[], fields = {}): Move =>
    () => {
      const order = pick(states)
      if (!order) return undefined
      const caller = random.chance(0.85)
        ? partyOf(order, side)
        : random.one([order.buyerId, order.sellerId, ...everybody])
      return game.as(caller).send(endpoint, game.spoil({ orderId: order.orderId, ...fields }))
    }
  function take(action: Row['action'], endpoint: Endpoint, fields = {}) {
    const side = table.find(row => row.action === action)?.by === 'buyer' ? 'buyer' : 'seller'
    return call(endpoint, side, statesOf(action), fields)
  }
  const staff = (control: string, action: Row['action']) => () => {
    const order = pick(statesOf(action))
    return order && game.staff('c2c', order.orderId, control)
  }

  function problemsOf(order: Order) {
    const { hold, state, discount, total } = order
    const settlement = hold.settlement?.status
    const isEnded = isReturned(order) || settlement === 'FINISH'
    return [
      hold.left() !== (isEnded ? 0 : hold.amount) && `holds ${hold.left()} of ${hold.amount}`,
      hold.amount !== total - (discount?.saving ?? 0) && 'was paid with a wrong amount',
      settlement === 'FINISH' && state !== 'FINISH' && 'has paid the seller',
      state === 'FINISH' && settlement !== 'PENDING' && settlement !== 'FINISH' && 'never pays the seller',
    ].flatMap(problem => (problem ? `C2C order ${order.orderId} in ${state} ${problem}` : []))
  }
  /** A used coupon is in exactly one order that wasn't returned, an unused one in none. */
  function couponProblems() {
    const inOrders = c2c
      .all()
      .flatMap(order => (order.discount?.type === 'coupon' && !isReturned(order) ? order.discount.coupon : []))
    return buyers
      .flatMap(coupons.ownedBy)
      .filter(coupon => coupon.useType === 'C2CSRV')
      .filter(coupon => inOrders.filter(other => other === coupon).length !== (coupon.isUsed ? 1 : 0))
      .map(coupon => `coupon ${coupon.id} disagrees with the C2C orders`)
  }

  game.giveCoupons('C2CSRV')

  return {
    moves: {
      buy: [14, buy],
      cancel: [1, take('cancel', 'POST /c2c/order/cancel/:orderId')],
      rejectAccept: [1, take('rejectAccept', 'POST /c2c/order/rejectAccept/:orderId')],
      confirmAccept: [14, take('confirmAccept', 'POST /c2c/order/confirmAccept/:orderId')],
      uploadScreenshot: [
        8,
        take('uploadScreenshot', 'POST /c2c/order/uploadScreenshot', {
          screenshotDesc: '完成',
          screenshots: 'img/a.jpg',
        }),
      ],
      confirmFinish: [4, take('confirmFinish', 'POST /c2c/order/confirmFinish/:orderId')],
      applyRefund: [10, take('applyRefund', 'POST /c2c/order/applyRefund', said)],
      agreeRefund: [1, take('agreeRefund', 'POST /c2c/order/agreeRefund/:orderId')],
      rejectRefund: [6, take('rejectRefund', 'POST /c2c/order/rejectRefund', said)],
      customerCancelRefund: [1, take('customerCancelRefund', 'POST /c2c/order/customerCancelRefund/:orderId')],
      customerAppeal: [3, take('customerAppeal', 'POST /c2c/order/customerAppeal', said)],
      staffAgree: [1, staff('agree', 'supportBuyer')],
      staffRefuse: [1, staff('refuse', 'supportSeller')],
      staffRefund: [3, staff('refund', 'refund')],
      review: [2, call('POST /c2c/comment/submit', 'buyer', ['FINISH'], { star: 5, content: '好', tags: [] })],
      customerDelete: [1, call('POST /c2c/order/customerDeleteOrder/:orderId', 'buyer', ['CANCEL'])],
      qvpDelete: [1, call('POST /c2c/order/qvpDeleteOrder/:orderId', 'seller', ['CANCEL'])],
      read: [3, call('GET /c2c/order/:orderId/info', 'buyer', Object.keys(stateNames) as State[])],
    },
    goals: table.flatMap(({ from, to, cause }) => from.map(state => outcome(state, to, cause))),
    *reached() {
      for (const order of c2c.all()) {
        const from = lastStates.get(order)
        if (from && from !== order.state) yield outcome(from, order.state, order.cause)
        lastStates.set(order, order.state)
      }
    },
    snapshot: () => c2c.all().map(order => [order, catalogue.reviews.c2c.ofOrder(order.orderId)]),
    audit: () => [...c2c.all().flatMap(problemsOf), ...couponProblems()],
  }
}

export default movesOf
