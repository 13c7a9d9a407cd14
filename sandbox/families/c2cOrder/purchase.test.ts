// @vitest-environment node
import { beforeEach, expect, test } from 'vitest'
import { cast } from '../../market/catalogue/seeds/cast'
import { BUYER, openTrade, SKU } from './openTrade'

let trade: ReturnType<typeof openTrade>
beforeEach(() => {
  trade = openTrade()
})

/**
 * A function, because `trade` is new for each test. Tests change the returned seller to alter the
 * world.
 */
const seller = () => trade.world.catalogue.sellers.get(cast.seller)!
const prepare = async (couponId: string | number) =>
  (await trade.as(BUYER).post('/c2c/order/prepare', { skuId: SKU, couponId })).data!

// All from a base price of 50. -1 takes the largest discount, here 30 off, which leaves 20. -2
// asks for the first-order price: 85% of 50 is 42.5. An empty or unknown choice isn't an error and
// costs the full 50.
test.each<[choice: string | number, payAmount: string, applied: string, isSelectMaxDiscount: boolean]>([
  [-1, '20', 'MIAN30', true],
  ['JIAN10', '40', 'JIAN10', false],
  [-2, '42.5', 'first order', false],
  ['', '50', 'nothing', false],
  ['unknown', '50', 'nothing', false],
])('the choice %j is priced at %s and bought at that', async (choice, payAmount, applied, isSelectMaxDiscount) => {
  // Both coupons are redeemed in each row, so -1 has something to choose from and the other
  // choices must leave them aside.
  const ids = new Map(['JIAN10', 'MIAN30'].map(code => [code, trade.world.coupons.redeem(BUYER, code).id]))
  const quote = await prepare(ids.get(String(choice)) ?? choice)
  expect(quote).toMatchObject({
    originPrice: '50',
    payAmount,
    isSelectMaxDiscount,
    isUseFirstOrderDiscount: applied === 'first order',
    firstOrderDiscountInfo: { rate: 85, discountAmount: '7.5' },
  })
  // "first order" and "nothing" aren't keys of the map, so for them this demands that no coupon
  // was applied.
  expect(quote.couponInfo?.couponId).toBe(ids.get(applied))

  // Turns the quote into an explicit choice: the coupon's id, -2 for the first-order price, or
  // nothing. The -1 itself is never sent to the purchase.
  const couponId = quote.couponInfo?.couponId ?? (quote.isUseFirstOrderDiscount ? -2 : '')
  const order = await trade.read(await trade.buy({ couponId, price: payAmount }))
  expect([order.payAmount, order.totalDiscountAmount]).toEqual([payAmount, quote.allDiscount])
  expect(order.discountMeta).toBe(applied === 'first order' ? '8.5折' : undefined)
  // At 42.5 this gives 100_00 - 4250 = 5750 hundredths.
  expect(trade.world.ledger.coins(BUYER)).toBe(100_00 - Number(payAmount) * 100)
})

test("a first order's rate and amounts are those of the base price, also beside a regular discount", async () => {
  const sku = seller().skus.find(({ skuId }) => skuId === SKU)!
  // The regular discount brings 50 down to 45.
  sku.customDiscountRate = 90
  expect(await prepare('')).toMatchObject({ originPrice: '45', payAmount: '45' })
  const quote = await prepare(-2)
  // The first-order rate starts from 50 again and gives 42.5; on top of the 45 it would have been
  // 38.25. No coupon was redeemed here, so this is also the largest discount.
  expect(quote).toMatchObject({ originPrice: '50', allDiscount: '7.5', payAmount: '42.5', isSelectMaxDiscount: true })
  const order = await trade.read(await trade.buy({ couponId: -2, price: '42.5' }))
  expect(order).toMatchObject({ totalPrice: '50', firstOrderDiscountAmount: '7.5', discountMeta: '8.5折' })
})

test('whoever has yet to prove a name hears so before the price, for which they might buy coins', async () => {
  const reply = await trade.as('20005').send('POST /c2c/order/prepare', { skuId: SKU, couponId: '' })
  expect(reply.code).toBe('gamer.realnameAuth.gamerNotRealNameAuthed')
})

test('the first-order price is gone with the first order and returns if that is cancelled', async () => {
  const orderId = await trade.buy()
  // Asking for a first-order price that is no longer due quotes the full price and doesn't fail.
  expect((await prepare(-2)).payAmount).toBe('50')
  await trade.take('cancel', orderId)
  expect((await prepare(-2)).payAmount).toBe('42.5')
})

test('an order that a coupon makes free goes its whole way', async () => {
  const couponId = trade.world.coupons.redeem(BUYER, 'MIAN30').id
  // This service costs no more than the coupon takes off, so the price to agree to is 0.
  const orderId = await trade.buy({ skuId: `5102${cast.seller}`, couponId, price: '0' })
  // One after the other, as each step needs the state before it. The replies aren't looked at; the
  // final status shows that all three worked.
  for (const step of ['accept', 'prove', 'finish'] as const) await trade.take(step, orderId)
  expect(await trade.read(orderId)).toMatchObject({ status: 'FINISH', payAmount: '0', qvpRevenue: '0' })
})

// `arrange` is a function because the table is built before any test has a `trade`.
test.each<[string, code: string, changes: object, buyerId?: string, arrange?: () => unknown]>([
  ['a stale price', 'c2c_order.refused', { price: '49.99' }],
  ['a stale version', 'c2c_order.refused', { skuVersion: 0 }],
  ['a negative price', 'param.error', { price: -50 }],
  ['a price that is no number', 'param.error', { price: 'free' }],
  ["a coupon that isn't the buyer's", 'c2c_order.refused', { couponId: '1' }],
  ['too few coins', 'vcoin.notEnough', { skuId: `5106${cast.seller}`, price: 168 }],
  ['no real name', 'gamer.realnameAuth.gamerNotRealNameAuthed', {}, '20005'],
  ['barred from trade', 'gamerCash', {}, '20031'],
  [
    "one's own service",
    'c2c_order.refused',
    {},
    cast.seller,
    () => (trade.world.accounts.get(cast.seller)!.isRealNameAuthed = true),
  ],
  ['a service taken off sale', 'data_not_found', {}, BUYER, () => (seller().skus[0]!.isEnable = false)],
  ['a resting seller', 'c2c_order.refused', {}, BUYER, () => (seller().isC2cOpen = false)],
  [
    'a seller in a standard order',
    'c2c_order.create.qvp_exclusive_ing',
    {},
    BUYER,
    () => trade.world.catalogue.connect({ isExclusive: () => true }),
  ],
  [
    'a coupon after the seller left the activity',
    'gamer_not_join_discount_activity',
    { couponId: '1', price: 40 },
    BUYER,
    () => (seller().isJoinedDiscountActivity = false),
  ],
])('%s is refused and books nothing', async (_, code, changes, buyerId, arrange) => {
  arrange?.()
  // Counted after `arrange`, so only the refused purchase could change the number.
  const bookings = trade.world.ledger.bookingCount()
  expect(await trade.create(changes, buyerId)).toMatchObject({ code })
  expect(trade.world.ledger.bookingCount()).toBe(bookings)
})

test('a repeated request gets the first reply and pays once', async () => {
  // Both requests carry the same `requestId`, which marks the second as a repetition even while
  // the first is running.
  const [first, second] = await Promise.all([trade.create({ requestId: 7 }), trade.create({ requestId: 7 })])
  expect(second).toEqual(first)
  expect(trade.world.ledger.coins(BUYER)).toBe(50_00)
})

test.each([
  ['one coupon', () => ({ couponId: trade.world.coupons.redeem(BUYER, 'JIAN10').id, price: 40 })],
  ['the first-order price', () => ({ couponId: -2, price: 42.5 })],
])('%s in two orders at once has one winner', async (_, termsOf) => {
  // Called inside the test, so the coupon is redeemed in this test's own world.
  const terms = termsOf()
  // Without a `requestId` these are two separate purchases, and the second can't pass as a
  // repetition of the first.
  const results = await Promise.all([trade.create(terms), trade.create(terms)])
  expect(results.map(({ code }) => code).sort()).toEqual(['c2c_order.refused', 'succ'])
  expect(trade.world.ledger.coins(BUYER)).toBe(100_00 - terms.price * 100)
})
