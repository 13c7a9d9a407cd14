// @vitest-environment node
import { expect, test } from 'vitest'
import { DAY, HOUR, MINUTE } from '../clock'
import { openSandbox } from '../openSandbox'
import { FIRST, SELLER, TRADE_RESTRICTED } from '../world/accounts'

// Service 6101 is the seller's and costs 12 coins.
const request = {
  skillsrvId: '6101',
  skillsrvSpecId: '610101',
  skillsrvProperties: '次',
  quantity: 3,
  remark: '',
  couponId: null,
  memberCardId: null,
}
const statement = {
  appealReason: '其他',
  appealReasonDesc: '没有上线',
  appealImg: 'img/a.png',
  skillsrvOrderRefundId: null,
}

/**
 * Buys three units with the coupon that takes off 5 coins and hands back both players, the sandbox
 * and two ways to see the order. `order` is the record in the world, so later changes show on it,
 * while `detail()` asks the server anew at each call.
 */
async function openOrder() {
  const { player, world, autoplay } = openSandbox({ posts: 0 })
  const [buyer, seller] = [player(FIRST), player(SELLER)]
  const { data: offered } = await buyer.post('/coupon/getKsyCouponForOrder', { skillsrvId: '6101' })
  // Ends the test with an error if no coupon worth 5 coins is offered, so the amounts checked
  // later can rely on it.
  const { couponId } = offered!.find(({ reduceAmount }) => reduceAmount === 5)!
  const orderId = (await buyer.post('/skillsrvOrder/create', { ...request, couponId })).data!
  return {
    world,
    autoplay,
    buyer,
    seller,
    orderId,
    couponId,
    order: world.skillOrders.must(orderId),
    detail: async () =>
      (await buyer.get('/skillsrvOrder/getDetail/:orderId/:gamerId', { orderId, gamerId: '20002' })).data!,
    appeal: () => buyer.post('/skillsrvOrderRefund/buyerAppeal', { ...statement, skillsrvOrderId: orderId }),
  }
}

test('a purchase repeated after a lost response creates one order, though its coupon is spent', async () => {
  const { buyer, couponId, world } = await openOrder()
  // Counted after `openOrder` has already bought once, so the expected growth of one belongs to
  // the two calls below.
  const before = world.skillOrders.all.length
  // Both calls carry `requestId` 1 but differ in their coupon. The coupon went to the order from
  // `openOrder`, so the second call can succeed only by getting the first call's answer again.
  const buy = (coupon: string | null) =>
    buyer.post('/skillsrvOrder/create', { ...request, couponId: coupon, requestId: 1 })
  const { data } = await buy(null)
  expect(await buy(couponId)).toMatchObject({ code: 'succ', data })
  expect(world.skillOrders.all).toHaveLength(before + 1)
})

test('an order ends by itself, is reviewed once, and cannot be appealed after its settlement', async () => {
  const { world, buyer, order, orderId, couponId, detail, appeal } = await openOrder()
  // Three units at 12 coins make 36, less 5 for the coupon leaves 31 coins, held as 31_00.
  expect(order.hold.amount).toBe(31_00)
  expect(await buyer.post('/skillsrvOrder/create', { ...request, couponId })).toMatchObject({
    message: '该优惠券不可用，请重新选择',
  })

  // Stops one hour before the four days are over. The cutoff should then be 3600 seconds away, and
  // a precision of -2 accepts a difference of less than 50.
  world.clock.advance(4 * DAY - HOUR)
  expect((await detail()).appealCutoffDt).toBeCloseTo(3600, -2)
  const stars = { undertakingSpeed: 5, serviceExperience: 4, personnelAttitude: 3 }
  const review = async () =>
    (
      await buyer.post('/skillsrvComment/submitGamerSkillsrvComment', {
        ...stars,
        skillsrvOrderId: orderId,
        content: '不错',
        screenshotImgs: null,
      })
    ).message
  // The awaits run from left to right, so the second review meets the one already stored.
  expect([await review(), await review()]).toEqual(['', '该订单已评价'])
  expect(world.catalogue.reviews.skill.ofOrder(orderId)).toMatchObject(stars)

  // This hour completes the four days. The settlement appears from moving the clock alone, and the
  // seller gets 27_90, nine tenths of the 31_00 held.
  world.clock.advance(HOUR)
  expect(order.hold.settlement).toMatchObject({ status: 'FINISH', amount: 27_90, gamerId: '20002' })
  expect([(await detail()).appealCutoffDt, (await appeal()).code]).toEqual([0, 'skillsrv_order.refused'])
})

test.each([
  ['agree', 'STOP', 'KSY'],
  ['refuse', 'FINISH', 'YSY'],
])('an appeal halts the settlement until staff %s', async (decision, status, couponState) => {
  const { world, buyer, seller, order, orderId, detail, appeal } = await openOrder()
  world.clock.advance(2 * DAY)
  await appeal()
  // Built after the appeal because `refundOrderId` is read from the order's detail, where the
  // appeal has put it.
  const answer = {
    skillsrvOrderRefundId: (await detail()).refundOrderId!,
    skillsrvGamerId: '20001',
    rejectAppealReasonDesc: '已完成',
    rejectAppealImg: 'img/b.png',
  }
  // The buyer tries first, while the appeal is still unanswered, so the refusal is due to the
  // caller and not to an earlier answer.
  expect((await buyer.post('/skillsrvOrderRefund/sellerRejectAppeal', answer)).code).toBe('skillsrv_order.refused')
  expect((await seller.post('/skillsrvOrderRefund/sellerRejectAppeal', answer)).code).toBe('succ')
  // Two and five days add up to seven, well past the four after which an order without an appeal
  // settles. The STOP in the agree case shows that nothing was paid out meanwhile.
  world.clock.advance(5 * DAY)
  world.staff.act('skill', orderId, decision)
  expect([order.hold.settlement?.status, world.coupons.stateOf(order.coupon!)]).toEqual([status, couponState])
})

test("autoplay's staff wait for the seller's answer, which is played only for a seller who is away", async () => {
  const { world, autoplay, seller, order, appeal } = await openOrder()
  // Moves the clock before the tick, so that autoplay finds a minute gone by, and gives it one
  // chance to act per call.
  function stateAfterAMinute() {
    world.clock.advance(MINUTE)
    autoplay.tick()
    return order.state
  }
  autoplay.start()
  await appeal()
  const whileLoggedIn = stateAfterAMinute()
  await seller.post('/gamer/logout')
  // The first value was taken before the logout. After it, one minute brings the seller's answer
  // and the next the decision of staff, so each step needs its own tick.
  expect([whileLoggedIn, stateAfterAMinute(), stateAfterAMinute()]).toEqual(['APPEAL', 'REVIEW', 'REFUND'])
  autoplay.stop()
})

test.each([
  ['13800000005', {}, 'gamerIsNotRealNameAuthed'],
  [TRADE_RESTRICTED, {}, 'gamerCash'],
  [SELLER, {}, 'skillsrv_order.refused'],
  [FIRST, { skillsrvSpecId: '610201' }, 'skillsrv_order.refused'],
  [FIRST, { quantity: 1.5 }, 'param.error'],
  [FIRST, { quantity: 900 }, 'vcoin.notEnough'],
])('%s cannot order with %o', async (tel, change, code) => {
  const { player } = openSandbox({ posts: 0 })
  // The codes in the table may be just a part of the full code, hence `toContain`. With 900 units
  // the price is 10,800 coins, more than this buyer has.
  expect((await player(tel).post('/skillsrvOrder/create', { ...request, ...change })).code).toContain(code)
})
