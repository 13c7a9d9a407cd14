// @vitest-environment node
import { describe, expect, it } from 'vitest'
import type { BenefitCardOrderCreateRequest } from '../../../src/api/benefitCard'
import { DAY, MINUTE, SECOND } from '../../clock'
import { openSandbox } from '../../openSandbox'

/**
 * A role of the buyer in game 1002, the game of the default tier below.
 */
const role = { code: 'roleId', value: '1002200011' }
/**
 * A valid order for tier 60021, priced at 1800 cents and so 18 coins. Each test overrides what it
 * wants to differ.
 */
const request = (changes: Partial<BenefitCardOrderCreateRequest> = {}): BenefitCardOrderCreateRequest => ({
  benefitCardTierId: '60021',
  payAmount: 18,
  inputJson: [role],
  remark: '',
  scene: 'APP',
  payType: 'ZFB',
  ...changes,
})

function openShop() {
  const sandbox = openSandbox()
  const { app, as } = sandbox
  const buyer = as('20001')
  return {
    ...sandbox,
    buyer,
    // Returns the order's id, or the code of the refusal when there is no data.
    create: async (changes?: Partial<BenefitCardOrderCreateRequest>) => {
      const { code, data } = await buyer.post('/benefitCard/order/create', request(changes))
      return data ?? code
    },
    /** Opens Alipay's checkout as the web view does, without a login. Returns what presses one of its buttons. */
    async checkout(orderId: string) {
      const path = `/api/v2/benefitCard/order/queryZfbAppPayInfo?orderId=${orderId}&gamerId=20002`
      const page = await (await app.request(path)).text()
      // The page carries the bill's id, which the two button paths need.
      const bill = /bill=([\w-]+)/.exec(page)?.[1]
      return async (press: 'pay' | 'refuse') =>
        (await app.request(`/sandbox/bills/${bill}/${press}`, { method: 'POST' })).status
    },
    status: async (orderId: string) =>
      (await buyer.get('/benefitCard/order/queryPayStatus/:orderId', { orderId })).data?.platformPayStatus,
    cancel: async (orderId: string) => (await buyer.post('/benefitCard/order/cancelPay/:orderId', { orderId })).code,
  }
}

it('an order is paid by pressing the button of its checkout, and by nothing before', async () => {
  const { buyer, world, create, checkout, status, cancel } = openShop()
  const orderId = await create()
  // Creating an order does not start a payment; the opened checkout does.
  expect(await status(orderId)).toBe('NOT_PAY')
  const press = await checkout(orderId)
  expect(await status(orderId)).toBe('PAYING')
  expect([await press('refuse'), await status(orderId)]).toEqual([200, 'NOT_PAY'])
  // Refusing put the order back to unpaid, so a second checkout can be opened. Its first press
  // pays, and the second meets a settled bill and gets 409.
  const pressAgain = await checkout(orderId)
  expect([await pressAgain('pay'), await pressAgain('pay')]).toEqual([200, 409])
  expect((await buyer.get('/benefitCard/order/queryPayStatus/:orderId', { orderId })).data).toMatchObject({
    platformPayStatus: 'PAY_SUCC',
    isFirst: true,
  })
  expect(await cancel(orderId)).toBe('order.paid')

  const { data: cards } = await buyer.get('/benefitCard/getMyCards')
  // The opening gift does not use up a daily bag, so today's is still waiting.
  expect(cards!.find(({ cardId }) => cardId === '6002')?.gamerCard).toMatchObject({ receiveStatus: 'WAIT' })
  const shown = async () => (await buyer.get('/benefitCardOrder/getMyOrderDetail/:orderId', { orderId })).data?.status
  expect(await shown()).toBe('SENDING')
  // Delivery takes five seconds, so ten are enough to see it finished.
  world.clock.advance(10 * SECOND)
  expect(await shown()).toBe('FINISH')
})

it('an unpaid order blocks the next until it is cancelled or its time is up, and can then not be paid', async () => {
  const { world, create, checkout, cancel } = openShop()
  const blocked = 'benefitCardPayService.checkCreateOrder.havePayingOrder'
  const first = await create()
  // Opened before the order is cancelled, to show that a checkout still on screen can no longer
  // pay.
  const pressFirst = await checkout(first)
  // The list is evaluated from left to right: the second order is blocked, then the first is
  // cancelled, then its old checkout is pressed.
  expect([await create(), await cancel(first), await pressFirst('pay')]).toEqual([blocked, 'succ', 409])
  const second = await create()
  const pressSecond = await checkout(second)
  // One minute past the fifteen that an order may stay unpaid.
  world.clock.advance(16 * MINUTE)
  expect(await pressSecond('pay')).toBe(409)
  expect(await create()).toMatch(/^\d{24}$/)
})

it('a card is renewed in its last days, from its end on', async () => {
  const { buyer, world, create, checkout, status } = openShop()
  // Card 6004 belongs to game 1006, so the role has to come from that game as well.
  const renewal = { benefitCardTierId: '60041', payAmount: 6, inputJson: [{ ...role, value: '1006200011' }] }
  const held = () => world.benefitCards.holdings.filter(({ card }) => card.cardId === '6004')
  // The sample card was bought five days ago for seven, so two days are left, within the three in
  // which renewal is offered.
  const end = held()[0]!.endsAt
  const orderId = await create(renewal)
  await (
    await checkout(orderId)
  )('pay')
  expect(await status(orderId)).toBe('PAY_SUCC')
  // One entry shows that the held card was prolonged rather than a second one opened; its bags
  // went from 7 to 14.
  expect(held().map(({ endsAt, bagTotalCount }) => [endsAt, bagTotalCount])).toEqual([[end + 7 * DAY, 14]])
  const { data } = await buyer.get('/benefitCard/order/queryPayStatus/:orderId', { orderId })
  expect([data?.isFirst, data?.continueStartTime]).toEqual([false, expect.stringMatching(/^\d{4}-/)])
  // Nine days are left after the renewal, too many for another.
  expect(await create(renewal)).toBe('benefitCard.notOffered')
})

describe('refuses', () => {
  // Tier 60071 belongs to the retired card, and 60011 is the other tier of a card that the buyer
  // holds in 60012.
  it.each<[string, Partial<BenefitCardOrderCreateRequest>]>([
    ['benefitCard.priceChanged', { payAmount: 0.01 }],
    ['benefitCard.priceChanged', { payAmount: 18.001 }],
    ['benefitCard.role', { inputJson: [] }],
    ['benefitCard.role', { inputJson: [{ ...role, value: '1002200021' }] }],
    ['data_not_found', { benefitCardTierId: '60071' }],
    ['benefitCard.notOffered', { benefitCardTierId: '60011' }],
    ['param.error', { payType: '' as 'WX' }],
  ])('%s: %o', async (code, changes) => {
    const { create, world } = openShop()
    // The buyer has sample orders from the start, so the test compares counts instead of expecting
    // none.
    const count = world.benefitCards.orders.of('20001').length
    expect([await create(changes), world.benefitCards.orders.of('20001').length]).toEqual([code, count])
  })

  it("what is another gamer's, and the removal of a valid card", async () => {
    const { as, buyer, create } = openShop()
    const orderId = await create()
    const { data: cards } = await buyer.get('/benefitCard/getMyCards')
    // Cards are listed by their end, the latest first: the first one is still valid and the last
    // has long expired.
    const { gamerCardId } = cards![0]!.gamerCard
    const expired = cards!.at(-1)!.gamerCard.gamerCardId
    const other = as('20002')
    const replies = [
      other.get('/benefitCard/order/queryPayStatus/:orderId', { orderId }),
      other.post('/benefitCard/order/cancelPay/:orderId', { orderId }),
      other.get('/benefitCardOrder/getMyOrderDetail/:orderId', { orderId }),
      other.get('/benefitCard/getMyCardDetail/:gamerCardId', { gamerCardId }),
      other.post('/benefitCard/removeMyExpiredCard/:gamerCardId', { gamerCardId: expired }),
      buyer.post('/benefitCard/removeMyExpiredCard/:gamerCardId', { gamerCardId }),
      buyer.post('/benefitCard/removeMyExpiredCard/:gamerCardId', { gamerCardId: expired }),
    ]
    const codes = (await Promise.all(replies)).map(({ code }) => code)
    // Replies keep the order of the requests. The five by the other gamer find nothing, so the
    // expired card is still there for its owner to remove at the end.
    expect(codes).toEqual([...Array<string>(5).fill('data_not_found'), 'benefitCard.valid', 'succ'])
  })
})
