import type { Move, MovesOf } from '../randomPlay/game'
import type { SkillOrder } from './table'

const movesOf: MovesOf = ({ sandbox: { world }, random, buyers, as, staff, recent, spoil }) => {
  const { catalogue, coupons, skillOrders } = world
  const seeded = skillOrders.all.length
  const orders = () => skillOrders.all.slice(seeded)
  const codes = [...coupons.offers.values()].flatMap(({ code }) => code ?? [])

  /** Mostly by the side that may, else by the other or by a stranger. */
  const onOrder =
    (side: 'buyerId' | 'sellerId', call: (gamerId: string, order: SkillOrder) => ReturnType<Move>): Move =>
    () => {
      const order = recent(orders())
      return order && call(random.chance(0.8) ? order[side] : random.one([order.sellerId, ...buyers]), order)
    }

  return {
    moves: {
      redeem: [1, () => as(random.one(buyers)).post('/coupon/couponRedemption/:code', { code: random.one(codes) })],
      create: [
        4,
        () => {
          const buyerId = random.one(buyers)
          const { skillsrvId, specs } = random.one([...catalogue.skillServices.values()])
          const coupon = random.chance(0.5)
            ? random.one(coupons.ownedBy(buyerId).filter(({ useType }) => useType === 'SKILLSRV'))
            : undefined
          return as(buyerId).send(
            'POST /skillsrvOrder/create',
            spoil({
              skillsrvId,
              skillsrvSpecId: random.one(specs).id,
              quantity: random.between(1, 2),
              couponId: coupon?.id,
            }),
          )
        },
      ],
      review: [
        2,
        onOrder('buyerId', (gamerId, { id }) =>
          as(gamerId).send(
            'POST /skillsrvComment/submitGamerSkillsrvComment',
            spoil({
              skillsrvOrderId: id,
              undertakingSpeed: 5,
              serviceExperience: 4,
              personnelAttitude: 5,
              content: '不错',
            }),
          ),
        ),
      ],
      appeal: [
        2,
        onOrder('buyerId', (gamerId, { id }) =>
          as(gamerId).send(
            'POST /skillsrvOrderRefund/buyerAppeal',
            spoil({ skillsrvOrderId: id, appealReason: '其他', appealReasonDesc: '没上线', appealImg: 'img/a.png' }),
          ),
        ),
      ],
      answer: [
        2,
        onOrder('sellerId', (gamerId, { appeal }) =>
          as(gamerId).send(
            'POST /skillsrvOrderRefund/sellerRejectAppeal',
            spoil({
              skillsrvOrderRefundId: appeal?.id,
              rejectAppealReasonDesc: '已完成',
              rejectAppealImg: 'img/b.png',
            }),
          ),
        ),
      ],
      decide: [2, onOrder('buyerId', (_, { id }) => staff('skill', id, random.one(['agree', 'refuse'])))],
    },
    goals: ['SERVICE', 'FINISH', 'APPEAL', 'REVIEW', 'REFUND', 'settled', 'reviewed', 'coupon'],
    reached: () =>
      orders().flatMap(({ state, hold, isReviewed, coupon }) =>
        [state, hold.settlement?.status === 'FINISH' && 'settled', isReviewed && 'reviewed', coupon && 'coupon'].filter(
          goal => typeof goal === 'string',
        ),
      ),
    snapshot: () => orders().map(({ state, isReviewed, appeal }) => [state, isReviewed, appeal]),
    audit: () =>
      orders()
        .filter(({ state, hold, coupon }) => {
          const isSettled = hold.settlement?.status === 'FINISH'
          if (state === 'REFUND') return hold.left() !== 0
          return (
            hold.left() !== (isSettled ? 0 : hold.amount) ||
            (isSettled && state !== 'FINISH') ||
            (coupon && !coupon.isUsed)
          )
        })
        .map(({ id, state, hold }) => `skill order ${id} is ${state} with ${hold.left()} held`),
  }
}

export default movesOf
