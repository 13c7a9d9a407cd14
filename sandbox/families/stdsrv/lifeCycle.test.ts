// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { chatUser } from '../../chat/users'
import { DAY, SECOND } from '../../clock'
import { cast } from '../../market/catalogue/seeds/cast'
import { BUYER, GAMER, openService, PRODUCTS, STRANGER, type Service } from './openService'

// Replaces `Date` alone, so real timers and promises still run. Months count from 0, which makes
// this noon on 1 June, and the fixed hour keeps results independent of when the tests run.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2025, 5, 1, 12) }))
afterEach(() => void vi.useRealTimers())

/**
 * In a story a word is a step and a number lets that many seconds pass. This one orders, waits 2
 * seconds for a gamer and starts the service.
 */
const SERVING = 'order 2 start'
/**
 * Serves for 300 seconds, the earliest moment for a report, then lets the 60 seconds for a
 * response run out.
 */
const OVER = `${SERVING} 300 report 60`
/**
 * Three days in the seconds that stories count in, 259,200.
 */
const DAYS_3 = (3 * DAY) / SECOND

/** The role status, the operations without their prefix, and the notice; or the refusal. */
async function view(service: Service, viewer: string) {
  // Turns the whole reply into one line that a table row can hold. A viewer who may not see the
  // group yields the refusal's code instead.
  const { code, data } = await service.info(viewer)
  if (!data) return code
  const { roleStatus, operateList, actionableNotifyInfo: notice, isMute } = data
  // Both sides' codes lose their prefix, so `CUSTOMER_FINISH_ORDER` and `QVP_FINISH_ORDER` read
  // the same. Which one is meant follows from the column.
  const operations = operateList.map(({ code }) => code.replace(/^(CUSTOMER|QVP)_/, ''))
  // Conditions that don't hold leave false in the list, and the filter below removes them.
  const words = [
    roleStatus,
    isMute && 'muted',
    ...operations,
    notice.hasActionableNotify && notice.actionableNotifyType,
  ]
  return words.filter(Boolean).join(' ')
}

const OUT = 'stdsrv.im.deleted'
/**
 * What the buyer sees during a service, shared by rows to show that the gamer's proof changes
 * nothing for the buyer.
 */
const SERVED = 'DD_SRVING FINISH_ORDER CANCEL_ORDER SRV_ERROR_APPEAL'

// prettier-ignore
test.each([
  ['consult 60', 'ZX_MATCH CREATE_ORDER', OUT],
  ['consult heart 2', 'ZX_TALK CREATE_ORDER CHANGE_GAMER', 'ZX_TALK'],
  ['consult heart 2 299 write 299', 'ZX_TALK CREATE_ORDER CHANGE_GAMER', 'ZX_TALK'],
  ['consult heart 2 300', 'ZX_FREEZE muted CREATE_ORDER', OUT],
  ['consult 600', OUT, OUT],
  ['order', 'DD_MATCH CANCEL_ORDER', OUT],
  ['consult heart 2 order', 'DD_WAIT_START CHANGE_GAMER CANCEL_ORDER', 'DD_WAIT_START START_SERVICE'],
  ['order 2 replace 2', 'DD_WAIT_START CHANGE_GAMER CANCEL_ORDER', OUT],
  ['order 2 cancel', 'DD_CANCEL muted ONE_MORE_ORDER', 'JD_CANCEL muted'],
  [SERVING, SERVED, 'JD_SRVING FINISH_ORDER ERROR_APPEAL'],
  [`${SERVING} prove`, SERVED, 'JD_SRVING'],
  [`${SERVING} 300 report`, 'DD_SRVING TIMEOUT_ACK', 'JD_SRVING TIMEOUT_ACK'],
  [`${OVER} exit`, 'DD_SRVING TIMEOUT_ACK', OUT],
  [`${SERVING} ask`, 'DD_SRVING CANCEL_CONFIRM', 'JD_SRVING'],
  [`${SERVING} cancel`, 'DD_REFUNDING', 'JD_SRVING'],
  [`${SERVING} finish`, 'DD_FINISH muted ONE_MORE_ORDER AFTER_SALES_APPEAL', 'JD_FINISH muted FINISH_ORDER'],
  [`${SERVING} finish prove ${DAYS_3}`, 'DD_FINISH muted ONE_MORE_ORDER', 'JD_FINISH muted'],
  [`${SERVING} finish appeal`, 'DD_REFUNDING muted ONE_MORE_ORDER', 'JD_FINISH muted'],
  [`${SERVING} finish appeal refuse`, 'DD_FINISH muted ONE_MORE_ORDER', 'JD_FINISH muted'],
  [`${SERVING} finish appeal agree`, 'DD_REFUND muted ONE_MORE_ORDER', 'JD_REFUND muted'],
])('what each side sees in the group after: %s', async (story, buyers, gamers) => {
  // The rows sit on the edges of the time limits. A talk freezes 300 seconds after the last
  // message: 299, a message and 299 more still leave it open, although 598 seconds have passed.
  // After 600 seconds of waiting the group is gone.
  const service = openService()
  await service.play(story)
  expect([await view(service, BUYER), await view(service, GAMER)]).toEqual([buyers, gamers])
})

// prettier-ignore
test.each([
  ['order cancel', 'back', { status: 'CANCEL', refundReason: '有事', refundAmount: 12.75, refundCouponName: '服务八五折券' }],
  [`${OVER} cancel`, 'back', { status: 'CANCEL', isInAbnormal: false }],
  [`${SERVING} cancel agree`, 'back', { status: 'REFUND', refundStatus: 'REFUND' }],
  [`${SERVING} ask 500 cancel`, 'back', { status: 'REFUND', refundStatus: 'REFUND', refundReason: '有事' }],
  [`${SERVING} finish ${DAYS_3 - 1} appeal ${DAYS_3} agree`, 'back', { status: 'REFUND', refundReason: '太短' }],
  [`${SERVING} cancel`, 'held', { status: 'CANCELING', refundStatus: 'APPLY', isInAbnormal: true }],
  [OVER, 'held', { status: 'SRVING', isInAbnormal: true, refundReason: '客户失联、未进入游戏、无响应' }],
  [`${SERVING} ask`, 'held', { status: 'SRVING', refundStatus: 'APPLY', isInAbnormal: true, refundReason: '服务无法继续，客服发起退款' }],
  [`${SERVING} finish appeal`, 'held', { status: 'REFUNDING', refundStatus: 'APPLY', canApply: false }],
  [`${SERVING} prove 599`, 'earned', { status: 'SRVING', hasProof: true, autoFinishSecond: 1 }],
  [`${SERVING} prove 500 cancel 9000 refuse`, 'earned', { status: 'SRVING', autoFinishSecond: 100, refundStatus: 'REJECT' }],
  [`${SERVING} prove ask 119 rejectCancel 600`, 'earned', { status: 'WAIT_COMMENT', canComment: true, canApply: true }],
  [`${SERVING} ask ${DAY / SECOND} prove 600`, 'earned', { status: 'WAIT_COMMENT', isInAbnormal: false }],
  [`${SERVING} finish 9000 prove ${DAYS_3 - 9000}`, 'earned', { status: 'FINISH', comment: { star: 5 }, canApply: false }],
  [`${SERVING} finish appeal refuse comment`, 'earned', { status: 'REFUNDFAIL', comment: { star: 3 }, canComment: false }],
])('the money after: %s', async (story, money, expected) => {
  const service = openService()
  const { ledger, coupons, clock } = service.world
  const coupon = coupons.redeem(BUYER, 'ZHE85')
  // Balances are noted before the order, so the checks at the end compare differences and don't
  // depend on what the seeds give each player.
  const [coins, income] = [ledger.coins(BUYER), ledger.income(GAMER)]
  await service.steps.order({ couponId: coupon.id })
  // The order was placed above because it needs the coupon. `replace` removes the first "order"
  // from the story, which would otherwise buy a second time.
  await service.play(story.replace('order', ''))
  // Checked before the clock moves on, as the rows count to the second. After `prove 599` one
  // second is left of 600, and in `prove 500 cancel 9000 refuse` 100 are left, because the
  // countdown stands still during the dispute.
  expect(await service.buyerOrder()).toMatchObject(expected)

  // Four more days outlast the three in which an appeal is possible. Money that is still held
  // after that is held by an open dispute and not by a deadline.
  clock.advance(4 * DAY)
  // The coupon takes 15 percent off 15 coins, which leaves 12.75. Unless the money goes back, the
  // buyer has paid that and the coupon stays used, whether the gamer has earned it yet or not.
  expect([coins - ledger.coins(BUYER), coupons.stateOf(coupon)]).toEqual(money === 'back' ? [0, 'KSY'] : [12_75, 'YSY'])
  // The gamer gets nine tenths of 12.75, which is 11.475 and is rounded to 11.48.
  expect(ledger.income(GAMER) - income).toBe(money === 'earned' ? 11_48 : 0)
})

// prettier-ignore
test.each([
  ['order 2', 'cancel', [], ['订单已取消']],
  [`${SERVING} cancel`, 'refuse', ['订单服务中'], ['订单服务中']],
  [`${SERVING} finish appeal`, 'agree', ['订单已退款'], ['订单已退款']],
  [`${SERVING} finish`, 'comment', [], []],
])('the notifications after "%s" on: %s', async (story, step, buyers, gamers) => {
  const { play, world } = openService()
  // Lists the titles for the buyer first and the gamer second, the order in which the table has
  // them.
  const titles = () => [BUYER, GAMER].map(id => world.notifications.of(id).map(({ title }) => title))
  await play(story)
  const before = titles()
  await play(step)
  // New titles are expected in front of the old ones, so this checks that the newest comes first
  // as well as that the step adds nothing else.
  expect(titles()).toEqual([[...buyers, ...before[0]!], [...gamers, ...before[1]!]])
})

// prettier-ignore
test.each<[string, string, keyof Service['steps'], object?, string?]>([
  ['gamerIsNotRealNameAuthed', '', 'order', {}, '20005'],
  ['gamerCash', '', 'order', {}, '20031'],
  ['vcoin.notEnough', '', 'order', { skuId: '410103' }, '20004'],
  ['data_not_found', '', 'order', { skuId: '410401' }],
  ['coupon.unusable', '', 'order', { couponId: '610001' }],
  ["param.error", '', 'order', { productId: PRODUCTS.P2PS, skuId: `${PRODUCTS.P2PS}01` }, cast.signature],
  ['consulting_is_freeze', 'consult 300', 'order'],
  ['srv_order.create_order.restrict_time', 'order 2 cancel order 2 cancel order 2 cancel 599', 'order'],
  ['trigger.cancel_order_rule', 'order 2', 'cancel', { isContinueCancel: false }],
  ['stdsrv.im.deleted', 'order 2', 'cancel', {}, STRANGER],
  ['unauthorized', 'order 2', 'start', {}, BUYER],
  ['unauthorized', `${OVER} continue`, 'exit', {}, GAMER],
  ['stdsrv.change_gamer.cooldown', 'order 2 replace 59', 'replace'],
  ['stdsrv.change_gamer.limit_exceeded', 'order 2 replace 60 replace 60', 'replace'],
  ['stdsrv.service_appeal.call_kf', 'order 2 replace 2 start serviceAppeal 2 start', 'serviceAppeal'],
  ['stdsrv.change_gamer.kf_called', 'order 2 replace 60 replace 2 start callKf', 'serviceAppeal'],
  ['stdsrv.state_changed', 'order 2', 'replace', { changeGamerIdList: [STRANGER] }],
  ['stdsrv.state_changed', `${SERVING} 299`, 'report'],
  ['stdsrv.state_changed', `${SERVING} prove`, 'prove'],
  ['stdsrv.state_changed', `${OVER} continue 2 start 300 report 60`, 'continue'],
  ['stdsrv.state_changed', `${SERVING} ask 120`, 'rejectCancel'],
  ['stdsrv.state_changed', `${SERVING} finish ${DAYS_3}`, 'appeal'],
  ['stdsrv.state_changed', `${SERVING} finish`, 'callKf'],
  ['param.error', SERVING, 'prove', { proofImgList: [] }],
  ['param.error', SERVING, 'prove', { proofImgList: ['a,b,c,d,e,f,g,h,i,j'] }],
  ['param.error', `${SERVING} finish`, 'comment', { star: 4.5 }],
])('%s after "%s" for: %s', async (...[code, story, step, changes, caller]) => {
  const service = openService()
  await service.play(story)
  // The step runs with the row's changes and caller, and an undefined one leaves the step its
  // default. Several rows stop one second short of a limit: a replacement is refused at 59 seconds
  // and a report at 299. The proof given as one string with commas counts as ten images.
  expect(await service.steps[step](changes, caller)).toMatchObject({ code })
})

test.each([
  ['stdsrv.change_gamer.can_wait_close', 'consult heart 2', 'replace'],
  ['stdsrv.change_gamer.can_cancel', 'order 2', 'replace'],
  ['stdsrv.service_appeal.can_cancel', SERVING, 'serviceAppeal'],
] as const)('%s when no other gamer is free', async (code, story, step) => {
  const service = openService()
  // Closes dispatch for everyone but `GAMER` before the story starts. `GAMER` can still take the
  // job, and then nobody is left to replace them.
  for (const seller of service.world.catalogue.sellers.values()) seller.isDispatchOpen = seller.gamerId === GAMER
  await service.play(story)
  expect(await service.steps[step]()).toMatchObject({ code })
})

test('pushes and cards reach the side they are meant for', async () => {
  const service = openService()
  await service.play('consult heart 2 order start 300 report echo prove 600 comment')
  // Compares the full list, so an extra push or another order fails too. `GAMER` has two
  // `new_order` entries because the story first opens a talk and then turns it into an order.
  expect(service.pushes).toEqual([
    `${BUYER} match_qvp_success`,
    `${GAMER} new_order`,
    `${GAMER} new_order`,
    `${BUYER} start`,
    `${BUYER} action_wait_echo`,
    `${BUYER} finish_order_sys_notify`,
    `${GAMER} finish_order_sys_notify`,
  ])
  // The echo and the proof reach both sides, while the cards around the review differ: the buyer
  // is asked for one, and each side has its own card once it is written.
  expect(service.cards(BUYER)).toEqual(['action_echo', 'finish_proof', 'wait_commit', 'commited'])
  expect(service.cards(GAMER)).toEqual(['action_echo', 'finish_proof', 'commited_for_qvp'])
  expect(service.world.catalogue.reviews.standard.ofSeller(GAMER)[0]).toMatchObject({ buyerId: BUYER, star: 3 })
})

test('a replaced gamer keeps a cancelled acceptance and earns nothing', async () => {
  const service = openService()
  // `GAMER` uploads a proof before the appeal brings in someone else. The new gamer starts and the
  // order is finished without another proof.
  await service.play(`${SERVING} prove serviceAppeal 2 start finish`)
  expect(service.pushes).toContain(`${GAMER} qvp_replaced`)
  expect(await service.gamerOrder()).toMatchObject({
    status: 'CANCEL',
    isDeleted: true,
    imGroupIsAvailable: false,
    qvpRevenue: 0,
  })
  // The replaced gamer no longer gets at the order's review, even though their own record of the
  // order can still be read.
  const comment = service.as(GAMER).get('/stdsrv/order/queryOrderComment/:orderId', { orderId: service.orderId() })
  expect(await comment).toMatchObject({ code: 'data_not_found' })
  const { hasProof, qvpList } = await service.buyerOrder()
  // The first gamer's proof doesn't count for the second. The list of gamers starts with the
  // current one, so `GAMER` stands last.
  expect([hasProof, qvpList.map(({ qvpGamerId }) => qvpGamerId === GAMER)]).toEqual([false, [false, true]])
  // The settlement names the gamer who finished the order, the first in the list.
  expect(service.group().order!.hold.settlement?.gamerId).toBe(qvpList[0]!.qvpGamerId)
})

test('an order waits for its one gamer, and gets them when they are free', async () => {
  const { play, group, world, as, orderId } = openService(PRODUCTS.P2PS)
  await play('order 2')
  // Kept now, because after the next order `group()` stands for the new group.
  const first = group()
  expect(world.catalogue.statusOf(world.catalogue.sellers.get(cast.signature)!)).toBe('EXCLUSIVE')
  // Asks about buying again while the product's gamer is busy with the first order, so the check
  // says that no order can be placed.
  const check = await as(BUYER).get('/stdsrv/order/oneMoreOrderPreCheck/:orderId', { orderId: orderId() })
  expect(check.data).toMatchObject({ bizType: 'P2PS', isOrderPlaceable: false })
  // A talk would have ended by now, but a paid order goes on waiting for a match after 900
  // seconds.
  await play('order 900')
  expect(group().state).toBe('MATCH')
  // Goes straight to the world with the first group's id, since that order has to be cancelled and
  // not the waiting one.
  world.stdsrv.cancel(first.imGroupId, BUYER, { reason: '有事', isConfirmed: true })
  await play('2')
  expect(group().gamer?.gamerId).toBe(cast.signature)
})

test('a gamer gets no order while they are a customer themselves', async () => {
  const { play, group, as } = openService(PRODUCTS.P2PS)
  // Here the gamer is the customer of another product, and this open talk is what keeps them from
  // getting orders.
  await as(cast.signature).post('/stdsrv/order/createConsulting', { productId: PRODUCTS.P2P })
  // The talk was opened just before. At 299 seconds it still counts, at 300 it freezes, and the 3
  // seconds below take the clock to 302, enough for the freeze and a match.
  await play('order 299')
  expect(group().state).toBe('MATCH')
  await play('3')
  expect(group().gamer?.gamerId).toBe(cast.signature)
})

test('buying again brings back the gamer, who is otherwise last in the queue', async () => {
  const { play, steps, group, orderId } = openService()
  await play(`${SERVING} finish`)
  // Must be read before the next order, after which `orderId()` would give that one.
  const lastOrderId = orderId()
  // An order without `lastOrderId` serves as the comparison: it goes to someone other than
  // `GAMER`, so the match further down can't come from the plain queue.
  await play('order 2')
  expect(group().gamer?.gamerId).not.toBe(GAMER)
  await steps.order({ lastOrderId })
  await play('2')
  expect(group().gamer?.gamerId).toBe(GAMER)
})

test('a request that is sent twice pays once', async () => {
  const { steps, world } = openService()
  const { ledger } = world
  const coins = ledger.coins(BUYER)
  // Both requests are sent before either is answered, so the second can't rely on a finished first
  // one. Equal data and a single payment of 15 coins show that they share one order.
  const [first, second] = await Promise.all([steps.order({ requestId: 7 }), steps.order({ requestId: 7 })])
  expect([second.data, coins - ledger.coins(BUYER)]).toEqual([first.data, 15_00])
})

test('alone with the sandbox, a buyer lives a trade from the talk with staff to the refund', async () => {
  const { play, group, autoplay, world } = openService(PRODUCTS.KF)
  // Lets the given seconds pass one pause at a time with a tick after each, and returns the state
  // at the end. Autoplay acts only in ticks, so `after(10, 600)` gives it two chances to act where
  // one pause of 610 would give one. `after(0)` ticks without moving the clock.
  const after = (...pauses: number[]) => {
    for (const seconds of pauses) {
      world.clock.advance(seconds * SECOND)
      autoplay.tick()
    }
    return group().state
  }
  // Has the buyer write in the chat and waits 2 seconds for the reply. The last message then tells
  // who answered, and the check on `readers` makes sure that nobody else has read the question.
  function whoAnswers() {
    const room = world.chat.group(group().imGroupId)
    const sent = world.chat.post(
      room,
      chatUser(BUYER),
      { type: 'TIMTextElem', payload: { text: '在吗' } },
      { device: 'phone' },
    )
    after(2)
    const { from } = room.messages.at(-1)!
    expect([...sent.readers]).toEqual([from])
    return from
  }
  autoplay.start()
  await play('consult')
  // No heartbeat has been sent yet, so the buyer is still `alone` after a minute. The `heart`
  // below is what starts the talk.
  expect(after(60)).toBe('alone')
  await play('heart')
  // In this talk an agent takes the place of a gamer, so `gamer` stays undefined and the answer
  // comes from `agentId`.
  expect([after(0), group().gamer]).toEqual(['talking', undefined])
  expect(whoAnswers()).toBe(chatUser(group().agentId!))
  await play('order')
  // The elements run in order and share the clock. A gamer is found within 2 seconds, the service
  // has begun after 12 more, and from then on `GAMER` answers instead of staff.
  expect([after(2), after(12), whoAnswers()]).toEqual(['WAIT_START', 'SRVING', chatUser(GAMER)])
  // The first tick lets the gamer act during the service, and the 600 seconds are the time after
  // which a proven service finishes by itself.
  expect(after(10, 600)).toBe('WAIT_COMMENT')
  await play('appeal')
  // Staff decide a minute after the appeal: 59 seconds leave the order in dispute and one more
  // brings the refund.
  expect([after(59), after(1)]).toEqual(['REFUNDING', 'REFUND'])
  autoplay.stop()
})
