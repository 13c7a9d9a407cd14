import type { Locator } from '@playwright/test'
import { sampleTerms } from '../../sandbox/market/butler/samples'
import { BUTLER } from '../../sandbox/world/accounts'
import { expect, test } from '../fixtures'
import { payButton } from '../orders/purchaseSteps'
import { button, closeUnsure, dialogWith, loseResponses, tapTwice } from '../steps'

const BUYER = '20007'
const detailOf = ({ id }: { id: string }) => `/pagesOrder/customUserOrderDetail?orderId=${id}`
const heading = (top: Locator, name: string) => top.getByRole('heading', { name, exact: true })

/** Takes the wheel's first value, or `option`. */
async function pick(top: Locator, label: string, option?: string) {
  await button(top, new RegExp(`^${label}`)).tap()
  const sheet = dialogWith(top, label)
  if (option) await button(sheet, option).click()
  await button(sheet, '确认').tap()
  await sheet.waitFor({ state: 'hidden' })
}

test.beforeEach(({ sandbox, loginAs }) => {
  const { ledger, gamers } = sandbox.world
  ledger.deposit(BUYER, 100_00 - ledger.coins(BUYER), { type: '充值', summary: '充值' })
  return loginAs(gamers.get(BUYER)!.nickName)
})

test('a butler writes an order in the chat; the player pays it and asks it back', async ({
  phone,
  sandbox,
  secondUser,
}) => {
  const { page, top, open } = phone
  const { world } = sandbox
  const { nickName } = world.gamerByTel(BUTLER)!
  await open('/pagesOrder/butlers')
  await button(top, new RegExp(nickName)).tap()
  await expect(page).toHaveURL(/TUIChat/)

  const butler = await secondUser(nickName)
  await butler.open(page.url().replace(/\d{5}$/, BUYER))
  await button(butler.top, '更多功能').tap()
  await button(butler.top, '订单').tap()
  await pick(butler.top, '服务专区')
  await pick(butler.top, '服务项目', '代练')
  await butler.top.getByLabel('服务要求').fill('周末冲榜')
  await pick(butler.top, '开始时间')
  await pick(butler.top, '结束时间', `${new Date().getFullYear() + 2}年`)
  await butler.top.getByLabel('价格').fill('12.5')
  const restore = await loseResponses(butler.page, '/customizedOrder/createOrder')
  await tapTwice(button(butler.top, '创建订单'))
  await closeUnsure(butler.page)
  await restore()
  await button(butler.top, '创建订单').tap()
  await expect(butler.top.getByText('等待买家支付')).toHaveCount(1)

  await top.getByText('去支付').tap()
  await expect(top).toContainText('代练')
  await button(top, '立即付款').tap()
  await tapTwice(payButton(page))
  await expect(heading(top, '服务中')).toBeVisible()
  expect(world.ledger.coins(BUYER)).toBe(87_50)

  async function askBack() {
    await button(top, '申请退款').tap()
    await top.getByRole('radio', { name: '时间安排有变' }).tap()
    await button(top, '确认').tap()
    await expect(heading(top, '退款申请中')).toBeVisible()
  }
  await askBack()
  await tapTwice(button(top, '撤销退款申请')) // "确认完成" takes its place
  await askBack()

  await butler.top.getByText('买家申请退款').last().tap()
  await expect(heading(butler.top, '玩家申请退款')).toBeVisible()
  const order = world.butlerOrders.all.at(-1)!
  expect(order.refundReason).toBe('时间安排有变')
  world.butlerOrders.move(order, 'staff', 'agree')
  await page.goBack()
  await button(top, '查看订单详情').last().tap()
  await expect(top).toContainText('退款成功')
  expect(world.ledger.coins(BUYER)).toBe(100_00)
})

test('an unpaid order is cancelled, and another expires on the screen', async ({ top, open, sandbox }) => {
  const { world } = sandbox
  const create = () => world.butlerOrders.create(world.gamerByTel(BUTLER)!.gamerId, sampleTerms(world, BUYER, '跑图'))

  await open(detailOf(create()))
  await button(top, '取消订单').tap()
  await button(dialogWith(top, '可联系管家再次创建'), '确认').tap()
  await expect(top).toContainText('玩家取消了订单')

  const order = create()
  world.clock.advance(30 * 60_000 - 3000)
  await open(detailOf(order))
  await expect(top).toContainText('超时未支付，订单已自动取消')
  await expect(button(top, '立即付款')).toBeHidden()
  expect(world.ledger.coins(BUYER)).toBe(100_00)
})
