// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import type { C2cOrder } from '../../../src/api/c2cOrder'
import { chatUser } from '../../chat/users'
import { DAY, HOUR, MINUTE } from '../../clock'
import { stateNames } from '../../market/c2c/order'
import { cast } from '../../market/catalogue/seeds/cast'
import type { Notice } from '../../notices'
import { FIRST } from '../../world/accounts'
import { BUYER, openTrade, type Step } from './openTrade'

const SELLER = cast.seller
/**
 * Replaced before each test, so helpers must read it when they run and no order or coin carries
 * over.
 */
let trade: ReturnType<typeof openTrade>
beforeEach(() => {
  trade = openTrade()
})

/** A call, a wait in milliseconds, or an action of the staff. */
type Event = Step | number | { staff: string }

/**
 * Plays events strictly in turn, because each builds on the state left by the one before. A number
 * moves the sandbox's clock, an object is a decision of the staff, and a name is sent as a call
 * that must succeed. A broken preparation therefore fails here, with the step's name as the
 * message, and not in a later check.
 */
async function play(orderId: string, events: Event[]) {
  for (const event of events) {
    if (typeof event === 'number') trade.world.clock.advance(event)
    else if (typeof event === 'object') trade.world.staff.act('c2c', orderId, event.staff, { remark: '已核实' })
    else expect(await trade.take(event, orderId), event).toMatchObject({ code: 'succ' })
  }
}

/**
 * The returned array is live: the listener goes on filling it after the return. Call this before
 * the events whose notices matter. Notices without an `orderId` or about another order are left
 * out.
 */
function pushesOf(orderId: string) {
  const pushes: (Notice & { to: string })[] = []
  trade.world.notices.listen(
    (to, notice) => void ('orderId' in notice && notice.orderId === orderId && pushes.push({ to, ...notice })),
  )
  return pushes
}

/**
 * Brings a new order to a refund that the seller has turned down. From there the buyer can give
 * in, appeal, or let a day pass.
 */
const refused: Event[] = ['accept', 'prove', 'complain', 'reject']
const both = [BUYER, SELLER]

// prettier-ignore
test.each<[Event[], reported: string[], money: 'back' | 'earned', Partial<C2cOrder>]>([
  [['cancel'], [SELLER], 'back', { status: 'CANCEL', refundSourceScene: 'CUSTOMER_CANCEL_BEFORE_ACCEPT' }],
  [['decline'], [BUYER], 'back', { status: 'CANCEL', refundSourceScene: 'QVP_REJECT_ACCEPT' }],
  [[9 * MINUTE, MINUTE], both, 'back', { status: 'CANCEL', refundSourceScene: 'QVP_TIMEOUT_NOT_ACCEPT' }],
  [['accept', 23 * HOUR, HOUR], both, 'back', { status: 'REFUND', refundSourceScene: 'QVP_TIMEOUT_NOT_UPLOAD_SCREENSHOT' }],
  [['accept', 'prove', 'finish'], [SELLER], 'earned', { status: 'FINISH', canRefund: true }],
  [['accept', 'prove', 23 * HOUR, HOUR], both, 'earned', { status: 'FINISH' }],
  [['accept', 'complain', 'agree'], [BUYER], 'back', { status: 'REFUND', refundStatus: 'REFUND' }],
  [['accept', 'prove', 'finish', 71 * HOUR, 'complain', 23 * HOUR, HOUR], both, 'back', { status: 'REFUND', refundStatus: 'REFUND' }],
  [[...refused, 'giveIn'], [SELLER], 'earned', { status: 'FINISH', refundStatus: 'CANCEL', canRefund: false }],
  [[...refused, 23 * HOUR, HOUR], both, 'earned', { status: 'FINISH', refundStatus: 'CANCEL' }],
  [[...refused, 'appeal', 9 * DAY, { staff: 'agree' }], both, 'back', { status: 'REFUND', refundStatus: 'REFUND' }],
  [[...refused, 'appeal', { staff: 'refuse' }], both, 'earned', { status: 'FINISH', refundStatus: 'CANCEL' }],
  [['accept', 'prove', 'finish', { staff: 'refund' }], both, 'back', { status: 'REFUND', refundSourceScene: 'ADMIN_REFUND_ORDER' }],
])('%j ends the order', async (events, reported, money, ending) => {
  const { ledger, coupons, clock } = trade.world
  // The coupon takes 10 off the service's 50 coins, hence the price of 40.00 below.
  const coupon = coupons.redeem(BUYER, 'JIAN10')
  // Taken before the purchase, so that the later difference holds only what this order brings,
  // whatever the seller had earned earlier.
  const income = ledger.income(SELLER)
  const orderId = await trade.buy({ couponId: coupon.id, price: '40.00' })
  // Everything but the last event is played before listening starts, so `pushes` holds just the
  // notices of the ending. That is why the waits are split, as in 23 hours and 1 hour: the order
  // has to be still running after the first part.
  await play(orderId, events.slice(0, -1))
  const pushes = pushesOf(orderId)
  await play(orderId, events.slice(-1))

  const order = await trade.read(orderId)
  expect(order).toMatchObject(ending)
  // Only rows that name a `refundStatus` went through a refund request. A cancelled order, or one
  // that the staff paid back directly, has no `refundInfo`.
  expect(!!order.refundInfo).toBe(!!ending.refundStatus)
  // An array must match in length too, so a side missing from `reported` must get no notice. Each
  // notice names the other party: the one to the seller carries the buyer's id.
  expect(pushes).toMatchObject(
    reported.map(to => ({ to, businessID: 'c2c_order_top', desc: order.statusDes, gamerId: both.find(id => id !== to) })),
  )
  expect(coupons.stateOf(coupon)).toBe(money === 'back' ? 'KSY' : 'YSY')
  // Even a finished order pays the seller nothing at once; the income shows up only after the wait
  // below.
  expect(ledger.income(SELLER)).toBe(income)
  // Three days are 72 hours, the point from which a finished order takes no more refund requests.
  // One made after 71 hours still works, as a row above shows.
  clock.advance(3 * DAY)
  // Amounts are in hundredths of a coin. Money that goes back restores the full 100_00; otherwise
  // the buyer has 100_00 - 40_00 = 60_00 left and the seller gets 36_00 of the 40_00.
  expect([ledger.coins(BUYER), ledger.income(SELLER) - income]).toEqual(money === 'back' ? [100_00, 0] : [60_00, 36_00])
  expect(await trade.read(orderId, SELLER)).toMatchObject({ canRefund: false, qvpRevenue: money === 'back' ? '0' : '36' })
})

test('a trade tells its story in the chat, and the review joins the card that asked for it', async () => {
  const notices: Notice[] = []
  // Listening starts before the purchase, since the notice of a new order is sent during it.
  trade.world.notices.listen((to, notice) => void (to === SELLER && notices.push(notice)))
  const orderId = await trade.buy()
  // Exactly one notice reaches the seller. Its 600 seconds are the ten minutes after which an
  // unaccepted order is cancelled.
  expect(notices).toMatchObject([
    { businessID: 'c2c_order_top_create', orderId, gamerId: BUYER, confirmAcceptTimeoutSec: 600 },
  ])
  await play(orderId, ['accept', 'prove', 'finish', 'complain', 'reject', 'giveIn', 'review'])

  const [buyer, seller] = [chatUser(BUYER), chatUser(SELLER)]
  // Eight moves, the purchase included, leave eight cards. The review comes last, yet its 4 stars
  // stand on the fourth card, before the one titled 已完成: it fills in the existing card and adds
  // none. That title returns at the end because giving in makes the order finished again.
  expect(trade.cards()).toMatchObject([
    { businessID: 'c2c_srv_order', from: buyer, title: '待接单', orderId, customerId: BUYER, qvpId: SELLER },
    { from: seller, title: '进行中' },
    { businessID: 'c2c_upload_proof', from: seller, text: '打完了', images: 'img/a.jpg,img/b.jpg' },
    { businessID: 'c2c_order_comment', star: 4 },
    ...['已完成', '退款中', '退款被拒', '已完成'].map(title => ({ title })),
  ])
  expect(await trade.read(orderId, SELLER)).toMatchObject({ isComment: true, commentStar: 4 })
  const { data: review } = await trade.as(SELLER).get('/c2c/getCommentByOrderId/:orderId', { orderId })
  expect(review).toEqual({ star: 4, content: '不错', tags: ['很有耐心'] })
})

// After `accept` and after `prove` no countdown is shown, although both states run out after 24
// hours in the table of endings.
test.each<[Event[], string[], deadline?: keyof C2cOrder]>([
  [[], ['acceptOrderDdl']],
  [['accept'], []],
  [['accept', 'prove'], []],
  [['accept', 'complain'], ['refundProcessDdl'], 'refundRejectDeadlineDt'],
  [refused, ['appealDdl'], 'refundAppealDeadlineDt'],
  [[...refused, 'appeal'], []],
])('after %j both sides see the countdowns %j, and their notes name no other', async (events, names, deadline) => {
  const orderId = await trade.buy()
  await play(orderId, events)
  for (const gamerId of both) {
    const order = await trade.read(orderId, gamerId)
    expect(Object.keys(order.countDownInfo)).toEqual(names.map(name => `${name}Seconds`))
    // The pattern picks the word after each "{" in the note, so a placeholder must have a
    // countdown of the same name, as `acceptOrderDdl` has `acceptOrderDdlSeconds`. `match` gives
    // null for a note without placeholders, hence the empty array.
    expect(order.note.match(/(?<={)\w+/g) ?? []).toEqual(names)
    // Checks the absence as well: a state without a deadline must not carry such a field at all.
    expect(Object.keys(order).filter(field => field.endsWith('DeadlineDt'))).toEqual(deadline ? [deadline] : [])
  }
})

test("an appeal's record holds every step, also in the shared store of refunds", async () => {
  const orderId = await trade.buy()
  await play(orderId, [...refused, 'appeal', { staff: 'refuse' }])
  const { refundInfo, orderRefundId } = await trade.read(orderId)
  // The record gathers the words of all three: the buyer's reason and appeal, the seller's
  // pictures, and the remark that `play` gives the staff.
  expect(refundInfo).toMatchObject({
    refundReason: '其他',
    rejectImg: 'img/a.jpg,img/b.jpg',
    appealReasonDesc: '说明',
    appealResult: 'SUPPORT_SELLER',
    appealOpReasonDesc: '已核实',
  })
  // The staff decided for the seller, so no money went back and there is no date for it.
  expect(refundInfo).not.toHaveProperty('refundDt')
  expect(trade.world.refunds.get(orderRefundId!)).toMatchObject({ amount: 50_00, decision: { remark: '已核实' } })
})

const done: Event[] = ['accept', 'prove', 'finish']

// The events must all succeed; only the final step is expected to give `code`. Without `by` it is
// sent by the side whose step it is. The waits of 10 minutes and 72 hours hit the limits exactly,
// so at the limit it is already too late.
test.each<[string, Event[], Step, code: string, changes?: object, by?: string]>([
  ['the buyer accepts', [], 'accept', 'c2c_order.refused', {}, BUYER],
  ['a stranger cancels', [], 'cancel', 'data_not_found', {}, '20001'],
  ['cancelled after acceptance', ['accept'], 'cancel', 'c2c_order.refused'],
  ['accepted too late', [10 * MINUTE], 'accept', 'c2c_order.refused'],
  ['a proof without pictures', ['accept'], 'prove', 'param.error', { screenshots: '' }],
  ['a proof with ten pictures', ['accept'], 'prove', 'param.error', { screenshots: 'a,'.repeat(10) }],
  ['a proof text of blanks is taken', ['accept'], 'prove', 'succ', { screenshotDesc: ' ' }],
  ['a refund without a reason', ['accept'], 'complain', 'param.error', { reason: '' }],
  ['a refund after the settlement', [...done, 72 * HOUR], 'complain', 'c2c_order.refused'],
  ['a second refund', [...refused, 'giveIn'], 'complain', 'c2c_order.refused'],
  ['an appeal without pictures is taken', refused, 'appeal', 'succ', { images: '' }],
  ['a second review', [...done, 'review'], 'review', 'c2c_order.refused'],
  ["the seller's own review", done, 'review', 'c2c_order.refused', {}, SELLER],
  ['a review with a tag of other stars', done, 'review', 'param.error', { star: 1 }],
  ['deleting a finished order', done, 'delete', 'c2c_order.refused'],
  ["deleting from the buyer's list as the seller", ['cancel'], 'delete', 'c2c_order.refused', {}, SELLER],
])('%s', async (_, events, step, code, changes, by) => {
  const orderId = await trade.buy()
  await play(orderId, events)
  expect(await trade.take(step, orderId, changes, by)).toMatchObject({ code })
})

test('a seller with an outdated contract can decline but not accept', async () => {
  const orderId = await trade.buy()
  // Changed after the purchase, so the order exists and only its acceptance is affected.
  trade.world.catalogue.sellers.get(SELLER)!.contract = 'NEED_RESIGN'
  expect(await trade.take('accept', orderId)).toMatchObject({ code: 'esign.need_resign' })
  // Works only if the refused acceptance left the order as it was.
  await play(orderId, ['decline'])
})

test.each<[Step, Step]>([
  ['accept', 'cancel'],
  ['cancel', 'accept'],
  ['cancel', 'decline'],
])('%s against %s has one winner', async (one, other) => {
  const orderId = await trade.buy()
  // Both calls start before either is awaited, so they compete for the same state of the order.
  const results = await Promise.all([trade.take(one, orderId), trade.take(other, orderId)])
  // Sorted, because either call may win; what counts is one success and one refusal.
  expect(results.map(({ code }) => code).sort()).toEqual(['c2c_order.refused', 'succ'])
  // If accepting won, the 50 coins stay paid; after a cancel or a decline all 100 are back.
  expect(trade.world.ledger.coins(BUYER)).toBe((await trade.read(orderId)).status === 'SERVICE' ? 50_00 : 100_00)
})

test('lists, counts and the chat show each side its own orders', async () => {
  const [cancelled, open] = [await trade.buy(), await trade.buy()]
  // Deleting hides the order from the buyer alone: below, the buyer can't find it any more, while
  // the seller still lists it.
  await play(cancelled, ['cancel', 'delete'])
  await play(open, ['accept'])
  const [buyer, seller] = [trade.as(BUYER), trade.as(SELLER)]
  const sold = async (query = {}) =>
    (await seller.post('/c2c/order/srvlist', { pageNum: 1, ...query })).data!.map(({ orderId }) => orderId)

  expect((await buyer.post('/c2c/order/customerlist', { pageNum: 1 })).data).toMatchObject([{ orderId: open }])
  expect(await buyer.get('/c2c/order/:orderId/info', { orderId: cancelled })).toMatchObject({ code: 'data_not_found' })
  // A null status filters nothing, and the newer order comes first.
  expect(await sold({ keyword: '风见', queryStatus: null })).toEqual([open, cancelled])
  expect(await sold({ keyword: cancelled })).toEqual([cancelled])
  expect(await sold({ queryStatus: 'SERVICE' })).toEqual([open])

  const { data: counts } = await seller.get('/c2c/order/statisticsInProgressOrderCount')
  // The same order counts on one side only: the seller has bought nothing and has one order to
  // serve.
  expect(counts).toMatchObject({ c2cOrderNum: 0, c2cOrderAcceptOrderNum: 1 })
  expect((await seller.get('/c2c/order/getOpponentIdFromUnFinishedOrders')).data).toEqual([BUYER])
  expect((await buyer.get('/gamer/getImSessionGamerInfo', { gamerId: SELLER })).data).toMatchObject({
    myInfo: { isSignQvp: false },
    gamerInfo: { isSignQvp: true, status: 'INSERVICE' },
    orders: [{ orderId: open }],
  })
  // With another partner the list is empty, although the buyer's order with the seller is still
  // open.
  expect((await buyer.get('/gamer/getImSessionGamerInfo', { gamerId: '00201' })).data?.orders).toEqual([])
})

test('the first account has an order in each state, still after some minutes', async () => {
  // One minute less than a new order waits for acceptance, so an order in that state has to
  // survive.
  trade.world.clock.advance(9 * MINUTE)
  const { data = [] } = await trade.player(FIRST).post('/c2c/order/customerlist', { pageNum: 1, pageSize: 50 })
  // Compared as sets: each state's name must occur at least once, and no other text may.
  expect(new Set(data.map(order => order.statusDes))).toEqual(new Set(Object.values(stateNames)))
})
