import { expect, it } from 'vitest'
import type { ShopOrderCreateRequest } from '../../../src/api/shopOrder'
import { DAY, SECOND } from '../../clock'
import { openSandbox } from '../../openSandbox'

const role = [{ code: 'roleId', value: '1001200021' }]
/** One T-shirt, unless told otherwise. */
const request = (
  payAmount = 98.9,
  first: Partial<ShopOrderCreateRequest['products'][number]> = {},
  ...others: (typeof first)[]
): ShopOrderCreateRequest => ({
  payAmount,
  products: [first, ...others].map(product => ({
    productId: '',
    skuId: '10010401',
    quantity: 1,
    inputJson: role,
    ...product,
  })),
  remark: '',
  payType: 'ZFB',
  scene: 'APP',
})

function openShop() {
  const sandbox = openSandbox({ posts: 0 })
  const { app, as, world } = sandbox
  world.accounts.get('20002')!.linkedAccounts.member = 'mv20002'
  const buyer = as('20002')
  return {
    ...sandbox,
    buyer,
    create: async (...order: Parameters<typeof request>) => {
      const { code, data } = await buyer.post('/shopOrder/create', request(...order))
      return data ?? code
    },
    async pay(orderId: string) {
      const page = await app.request(`/api/v2/shopOrder/queryZfbAppPayInfo?orderId=${orderId}`)
      const bill = /bill=([\w-]+)/.exec(await page.text())?.[1]
      return (await app.request(`/sandbox/bills/${bill}/pay`, { method: 'POST' })).status
    },
    status: async (orderId: string) => (await buyer.get('/shopOrder/getDetail/:orderId', { orderId })).data?.status,
    told: () => world.notifications.of('20002').filter(({ title }) => title === '商城订单'),
  }
}

it.each<[string, ...Parameters<typeof request>]>([
  ['shopOrder.priceChanged', 0.01],
  ['param.error', 98.9, { quantity: 0.5 }],
  ['shop.outOfStock', 98.9, { quantity: 21 }],
  ['data_not_found', 98.9, { skuId: '1' }],
  ['shopOrder.role', 5, { skuId: '10010000', inputJson: [] }],
  ['shopOrder.role', 5, { skuId: '10010000', inputJson: [{ code: 'roleId', value: '1001200011' }] }],
  ['shopOrder.limit', 5, { skuId: '10010000', quantity: 2 }],
  // Of two kinds that share one limit, neither exceeds it alone.
  ['shopOrder.limit', 58.4, { skuId: '10011000', quantity: 30 }, { skuId: '10011001', quantity: 30 }],
  ['shopOrder.minimum', 0.99, { skuId: '10011000' }],
])('refuses an order: %s', async (code, ...order) => {
  const { create, world } = openShop()
  const count = world.shop.orders.all.length
  expect([await create(...order), world.shop.orders.all.length]).toEqual([code, count])
})

it('a limited product is paid once, and issued once, whatever was ordered before', async () => {
  const { create, pay, status, told, world } = openShop()
  const gift = { skuId: '10010000' }
  const [first, second] = [await create(5, gift), await create(5, gift)]
  expect([await status(first), await status(second)]).toEqual(['CANCEL', 'WAIT_PAY'])
  expect([await pay(second), await pay(second)]).toEqual([200, 409])
  expect([await status(second), told()]).toEqual(['WAIT_SHIP', []])
  expect(await create(6, gift)).toBe('shopOrder.limit')
  world.clock.advance(10 * SECOND)
  expect([await status(second), told().map(({ content }) => content)]).toEqual([
    'FINISH',
    [expect.stringContaining('一区·晨曦之城')],
  ])
})

it("takes a first order's coupon off one order only, paid or not", async () => {
  const { create } = openShop()
  const mug = { skuId: '10010500' }
  expect(await create(98.9)).toMatch(/^\d+$/)
  expect([await create(38.9, mug), await create(39.9, mug)]).toEqual([
    'shopOrder.priceChanged',
    expect.stringMatching(/^\d+$/),
  ])
})

it('keeps the last pieces for an unpaid order until its day is over', async () => {
  const { as, create, status, world } = openShop()
  const stocks = async () => {
    const { data } = await as('20003').get('/product/detail/:productId', { productId: '100104' })
    return data!.skuList!.find(({ skuId }) => skuId === '10010401')!.stocks
  }
  const orderId = await create()
  expect(await stocks()).toBe(19)
  world.clock.advance(DAY)
  expect([await stocks(), await status(orderId)]).toEqual([20, 'CANCEL'])
})

it("can be paid again after a payment was given up, and is nobody else's", async () => {
  const { as, buyer, create, pay, status } = openShop()
  const orderId = await create()
  const { data } = await buyer.post('/shopOrder/cancelPay/:orderId', { orderId })
  expect([data, await status(orderId)]).toEqual([undefined, 'WAIT_PAY'])
  const other = as('20003')
  const replies = [
    other.get('/shopOrder/getDetail/:orderId', { orderId }),
    other.get('/shopOrder/queryPayStatus/:orderId', { orderId }),
    other.post('/shopOrder/cancelPay/:orderId', { orderId }),
  ]
  expect((await Promise.all(replies)).map(({ code }) => code)).toEqual(Array(3).fill('data_not_found'))
  expect(await pay(orderId)).toBe(200)
  expect((await buyer.post('/shopOrder/cancelPay/:orderId', { orderId })).code).toBe('order.paid')
})

it('lists orders in every state', async () => {
  const buyer = openSandbox({ posts: 0 }).as('20001')
  const states = ['WAIT_PAY', 'PAYING', 'WAIT_SHIP', 'WAIT_RECEIPT', 'NONE_COMMENT', 'FINISH', 'CANCEL'] as const
  for (const status of states) {
    const { data } = await buyer.post('/shopOrder/getMyOrderList', { status, pageNum: 1 })
    expect(new Set(data!.map(order => order.status))).toEqual(new Set([status]))
  }
})
