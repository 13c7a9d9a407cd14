import { expect, it, vi } from 'vitest'
import { settled } from '../../../../tests/inPage'
import { inScope } from '../../../../tests/inScope'
import { http } from '@/utils/network/http'
import { readProducts, useShopOrder } from './useShopOrder'

vi.mock('@/utils/chat/imUtil')

it.each([
  ['[{"skuId":"7","quantity":2}]', [{ skuId: '7', quantity: 2 }]],
  ['[{"skuId":"7","quantity":0}]', []],
  ['[{"skuId":"7","quantity":1.5}]', []],
  ['[{"quantity":1}]', []],
  ['[null]', []],
  ['{"skuId":"7"}', []],
  ['[', []],
  [undefined, []],
])('reads %s', (text, products) => expect(readProducts(text)).toEqual(products))

it('pays for the quantity that is shown, however late and in whatever order the prices come', async () => {
  const replies: ((isRefused?: boolean) => Promise<unknown>)[] = []
  const item = { skuId: 7, buyLimitNum: 5 }
  vi.spyOn(http, 'post').mockImplementation(
    ((_: string, { products }: { products: { quantity: number }[] }) =>
      new Promise((resolve, reject) => {
        const data = { payAmount: products[0]!.quantity * 10, orderPriceItems: [item] }
        replies.push(async isRefused => {
          if (isRefused) reject({ code: 'shop.outOfStock', message: '库存不足' })
          else resolve({ code: 'succ', data })
          await settled()
        })
      })) as never,
  )
  const { result: order } = await inScope(() => useShopOrder([{ skuId: '7', quantity: 1 }]))
  const shown = () => [order.quantityOf(order.productList[0]!), order.calcPrice.data?.payAmount, order.isReady]
  const change = (quantity: number) => order.quantityChange(order.productList[0]!, quantity)

  await replies[0]!()
  expect(shown()).toEqual([1, 10, true])
  change(2)
  change(3)
  expect(shown()).toEqual([3, 10, false])
  await replies[2]!()
  await replies[1]!()
  expect(shown()).toEqual([3, 30, true])

  change(9)
  expect(shown()).toEqual([5, 30, false])
  await replies[3]!(true)
  expect(shown()).toEqual([3, 30, true])
})

it("can't be paid before the buyer's default role is known", async () => {
  const items = [{ skuId: 7, inputType: 'mv_server_role', gameId: '1001' }]
  vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ', data: { payAmount: 1, orderPriceItems: items } } as never)
  let reply = (_: unknown) => {}
  vi.spyOn(http, 'get').mockReturnValue(new Promise(resolve => (reply = resolve)) as never)
  const { result: order } = await inScope(() => useShopOrder([{ skuId: '7', quantity: 1 }]))
  await settled()
  const shown = () => [order.isReady, order.gamerBindData(order.productList[0]!)?.roleId]

  expect(shown()).toEqual([false, undefined])
  reply({ code: 'succ', data: { roleId: '9' } })
  await settled()
  expect(shown()).toEqual([true, '9'])
  expect(order.inputJson(order.productList[0]!)).toEqual([{ code: 'roleId', value: '9' }])
})
