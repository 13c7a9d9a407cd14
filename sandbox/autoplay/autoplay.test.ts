// @vitest-environment node
import { afterEach, beforeEach, expect, test } from 'vitest'
import { chatUser } from '../chat/users'
import { SECOND } from '../clock'
import { BUYER, openTrade } from '../families/c2cOrder/openTrade'
import { cast } from '../market/catalogue/seeds/cast'

let trade: ReturnType<typeof openTrade>
beforeEach(() => {
  trade = openTrade()
  trade.autoplay.start()
})
afterEach(() => trade.autoplay.stop())

function wait(seconds: number) {
  for (let i = 0; i < seconds; i++) {
    trade.world.clock.advance(SECOND)
    trade.autoplay.tick()
  }
}
async function statusAfter(seconds: number, orderId: string) {
  wait(seconds)
  return (await trade.read(orderId)).statusDes
}

test('one buyer alone lives a trade up to the decision of the staff, while the seeded orders stay as they are', async () => {
  const seeded = trade.world.c2c.all().map(order => [order, order.state] as const)
  const orderId = await trade.buy()
  expect(await statusAfter(5, orderId)).toBe('进行中')
  expect(await statusAfter(15, orderId)).toBe('待确认')
  await trade.take('complain', orderId)
  expect(await statusAfter(5, orderId)).toBe('退款被拒')
  await trade.take('appeal', orderId)
  expect(await statusAfter(30, orderId)).toBe('申诉中')
  expect(await statusAfter(30, orderId)).toBe('已退款')
  expect(seeded.filter(([order, state]) => order.state !== state)).toEqual([])
})

test('a seller is played only while nobody is logged in as them, and by the same rules', async () => {
  const seller = trade.as(cast.seller)
  const orderId = await trade.buy()
  expect(await statusAfter(20, orderId)).toBe('待接单')
  await seller.post('/gamer/logout')
  const record = trade.world.catalogue.sellers.get(cast.seller)!
  record.contract = 'NEED_RESIGN'
  expect(await statusAfter(5, orderId)).toBe('待接单')
  record.contract = 'SIGNED'
  expect(await statusAfter(1, orderId)).toBe('进行中')
})

test.each([
  ['a seller answers several lines once', cast.seller, 1],
  ['so does customer service', '20017', 1],
  ['other players stay silent', '20004', 0],
])('%s', (_, gamerId, answers) => {
  const room = trade.world.chat.room(chatUser(BUYER), `C2C${chatUser(gamerId)}`)
  for (const text of ['在吗', '多少钱'])
    trade.world.chat.post(room, chatUser(BUYER), { type: 'TIMTextElem', payload: { text } }, { device: 'phone' })
  wait(10)
  expect(room.messages.filter(({ from }) => from === chatUser(gamerId))).toHaveLength(answers)
})
