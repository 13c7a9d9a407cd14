import type { World } from '../../sandbox/world'
import { expect, test, type Phone } from '../fixtures'
import { button, closePaidOnce, closeUnsure, loseResponses, tapTwice } from '../steps'
import { confirmPayment, payButton } from './purchaseSteps'

const BUYER = '20007'

const sheets = [
  {
    kind: 'standard',
    create: '/stdsrv/order/createOrderV3',
    submit: '确认下单',
    costs: ({ stdsrv }: World) =>
      stdsrv.groups.withOrders().flatMap(({ buyerId, order }) => (buyerId === BUYER ? [order.hold.amount] : [])),
    // Buying again, because a consultation could not become a second order anyway.
    async openSheet({ open, top }: Phone, { stdsrv }: World) {
      const group = stdsrv.order(BUYER, { productId: '4101', skuId: '410101' })
      stdsrv.cancel(group.imGroupId, BUYER, { reason: '不想要了', isConfirmed: true })
      await open('/pagesStdsrvOrder/index')
      await top.getByRole('tab', { name: '平台派单' }).tap()
      await button(top, '再来一单').tap()
    },
  },
  {
    kind: 'C2C',
    create: '/c2c/order/create',
    submit: '立即支付',
    costs: ({ c2c }: World) => c2c.of(BUYER, 'buyer').map(({ hold }) => hold.amount),
    async openSheet({ open, top }: Phone, { c2c }: World) {
      const order = c2c.create(BUYER, { skuId: '510120002', skuVersion: 1, choice: '', payAmount: 50_00 })
      c2c.move(order, 'seller', 'rejectAccept')
      await open('/pagesC2cOrder/index')
      await button(top, '再来一单').tap()
    },
  },
]

test.beforeEach(({ sandbox, loginAs }) => {
  const { ledger, gamers } = sandbox.world
  ledger.deposit(BUYER, 500_00 - ledger.coins(BUYER), { type: '充值', summary: '充值' })
  return loginAs(gamers.get(BUYER)!.nickName)
})

for (const { kind, create, submit, costs, openSheet } of sheets)
  test(`a ${kind} order is paid once, despite double taps and a lost response`, async ({ phone, sandbox }) => {
    const { page, top } = phone
    const { world } = sandbox
    await openSheet(phone, world)
    const submitButton = button(top.getByRole('dialog'), submit).first()
    const sent: string[] = []
    page.on('request', request => request.url().endsWith(create) && sent.push(request.url()))

    const restore = await loseResponses(page, create)
    await tapTwice(submitButton)
    await Promise.all([
      page.waitForEvent('requestfailed', request => request.url().endsWith(create)),
      tapTwice(payButton(page)),
    ])
    await restore()
    await closeUnsure(page)
    await submitButton.tap()
    await confirmPayment(page)

    await closePaidOnce(page)
    await expect(page).toHaveURL(/TUIChat/)
    expect(sent).toHaveLength(2)
    const [cost = 0, ...earlier] = costs(world)
    expect(cost).toBeGreaterThan(0)
    expect([earlier.length, world.ledger.coins(BUYER)]).toEqual([1, 500_00 - cost])
  })
