/*
 * Checks the shop's product list, purchase limits and lookups by calling the sandbox's routes as a
 * visitor or as a numbered account. Each test opens a sandbox of its own, so an order paid in one
 * does not count in another. The limit test also reaches into the world to pay an order and to
 * move the clock.
 */
import { expect, it } from 'vitest'
import { DAY } from '../../clock'
import { openSandbox } from '../../openSandbox'

it.each([
  ['priceAsc', 'price', (a: number, b: number) => a <= b],
  ['priceDesc', 'price', (a: number, b: number) => a >= b],
  ['new', 'productId', (a: number, b: number) => a > b],
] as const)('%s: sorts the products of one category, page by page', async (orderBy, field, isInOrder) => {
  const { caller } = openSandbox({ posts: 0 })
  const query = { gameId: '1001', orderBy, categoryId: '2', pageSize: 4 }
  const first = await caller().post('/product/pageQueryProduct', { ...query, pageNum: 1 })
  const second = await caller().post('/product/pageQueryProduct', { ...query, pageNum: 2 })
  const values = [...first.data!, ...second.data!].map(row => Number(row[field]))
  // Two pages of four hold at most eight rows, so this passes only while the category has no more
  // than eight products.
  expect(values).toHaveLength(first.total!)
  // The first value has no predecessor. Prices may tie, but product ids must strictly fall.
  expect(values.every((value, i) => i === 0 || isInOrder(values[i - 1]!, value))).toBe(true)
  expect(first.data!.every(({ name }) => /金币补给袋|招募券十连|体力药水/.test(name))).toBe(true)
})

it('counts what an account has bought against the limit of its period', async () => {
  const { as, caller, world } = openSandbox({ posts: 0 })
  const left = async (productId: string, user = as('20001')) =>
    (await user.get('/product/detail/:productId', { productId })).data?.availableBuyNum

  // The same product has 0 left for 20001 and 2 for another account or a visitor, so purchases
  // count per buyer.
  expect([await left('100103'), await left('100103', as('20002')), await left('100103', caller())]).toEqual([0, 2, 2])
  expect(await left('100110')).toBe(30)
  const product = world.shop.products.find(({ productId }) => productId === '100100')!
  const lines = [{ product, skuId: '10010000', spec: '', unitPrice: 600, quantity: 1 }]
  world.shop.orders.pay(world.shop.orders.create({ gamerId: '20001', title: '', amount: 600, payType: 'WX', lines }))
  world.clock.advance(7 * DAY)
  expect(await left('100103')).toBe(2)
  // After 31 more days 100110 is back from 30 to 50, while the unit of 100100 paid above still
  // counts.
  world.clock.advance(31 * DAY)
  expect([await left('100110'), await left('100100')]).toEqual([50, 0])
})

it('opens a product or a shop for a visitor, and neither for an unknown id', async () => {
  const visitor = openSandbox({ posts: 0 }).caller()
  expect((await visitor.get('/product/detail/:productId', { productId: '999' })).code).toBe('data_not_found')
  expect((await visitor.get('/shop/getInfo/:gameId', { gameId: '99' })).code).toBe('game.gameNotFound')
  expect((await visitor.get('/shop/getInfo/:gameId', { gameId: '1005' })).data?.productCategories).toHaveLength(2)
  expect(
    await visitor.post('/product/pageQueryProduct', { pageNum: 1, gameId: '1001', orderBy: 'x' as never }),
  ).toMatchObject({ code: 'param.error' })
})
