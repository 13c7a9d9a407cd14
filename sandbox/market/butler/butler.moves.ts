import { BUTLER } from '../../world/accounts'
import type { Move, MovesOf } from '../randomPlay/game'
import { table } from './table'

type Call =
  | 'payOrder'
  | 'gamerCancelOrder'
  | 'housekeeperCancelOrder'
  | 'confirmOrderFinish'
  | 'applyRefund'
  | 'gamerCancelRefundApply'

const movesOf: MovesOf = ({ sandbox: { world }, random, buyers, as, staff, recent, spoil }) => {
  const butlerId = world.gamerByTel(BUTLER)!.gamerId
  const seeded = world.butlerOrders.all.length
  const orders = () => world.butlerOrders.all.slice(seeded)

  const create: Move = () =>
    as(random.chance(0.9) ? butlerId : random.one(buyers)).send(
      'POST /customizedOrder/createOrder',
      spoil({
        buyGamerId: random.one(buyers),
        skillsrvZoneId: '451',
        serviceItem: '陪玩',
        serviceRequire: '三缺一',
        price: String(random.between(1, 9999) / 100),
        serviceStartDt: '2031-3-9 8:00:00',
        serviceEndDt: '2031-3-9 9:00:00',
      }),
    )
  const call =
    (name: Call): Move =>
    () => {
      const order = recent(orders())
      if (!order) return undefined
      const caller = name === 'housekeeperCancelOrder' ? butlerId : order.buyerId
      return as(random.chance(0.8) ? caller : random.one([butlerId, ...buyers])).send(
        `POST /customizedOrder/${name}`,
        spoil({ customizedOrderId: order.id }),
      )
    }
  const decide: Move = () => {
    const order = recent(orders())
    return order && staff('butler', order.id, random.one(['agree', 'refuse', 'refund']))
  }

  return {
    moves: {
      create: [3, create],
      pay: [5, call('payOrder')],
      cancel: [1, call('gamerCancelOrder')],
      butlerCancel: [1, call('housekeeperCancelOrder')],
      finish: [1, call('confirmOrderFinish')],
      applyRefund: [4, call('applyRefund')],
      withdrawRefund: [1, call('gamerCancelRefundApply')],
      decide: [3, decide],
    },
    goals: table.map(({ to, scene }) => scene ?? to),
    reached: () => orders().map(({ state, cancelScene }) => cancelScene ?? state),
    snapshot: () =>
      orders().map(({ state, enteredAt, cancelScene, refundReason, rejectReason }) => [
        state,
        enteredAt,
        cancelScene,
        refundReason,
        rejectReason,
      ]),
    audit: () =>
      orders()
        .filter(({ state, hold, price }) => {
          const isHeld =
            state === 'FINISH' ? hold?.settlement?.status !== 'FINISH' : state === 'SERVICE' || state === 'REFUND_APPLY'
          return (hold?.left() ?? 0) !== (isHeld ? price : 0) || !!hold?.settlement !== (state === 'FINISH')
        })
        .map(({ id, state, hold }) => `butler order ${id} is ${state} with ${hold?.left()} held`),
  }
}

export default movesOf
