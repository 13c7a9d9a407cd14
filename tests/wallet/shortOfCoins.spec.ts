import type { Locator } from '@playwright/test'
import { chatAddress } from '../../bench/chatMeasures.mjs'
import { expect, test, type Phone } from '../fixtures'
import { confirmPayment } from '../orders/purchaseSteps'
import { button } from '../steps'
import { recharge } from './rechargeSteps'

const BUYER = '20007'

test.beforeEach(({ sandbox, loginAs }) => {
  const { ledger, gamers } = sandbox.world
  ledger.pay(BUYER, ledger.coins(BUYER), { type: '下单', summary: '下单' })
  return loginAs(gamers.get(BUYER)!.nickName)
})

/** Is sent from the sheet to recharge 500 coins, goes back, and pays on the reopened sheet. */
async function payAfterRecharge(phone: Phone, opener: Locator, submit: string) {
  const { page, top } = phone
  const submitButton = button(top.getByRole('dialog'), submit)
  await opener.tap()
  await submitButton.tap()
  await button(top, '去充值').tap()
  await recharge(phone, '500')
  await button(top, '返回').tap()
  await expect(opener).toBeVisible()
  await expect(submitButton).toBeHidden()
  await Promise.all([page.waitForResponse(/getMyVcoinBalance/), opener.tap()])
  await submitButton.tap()
  await confirmPayment(page)
}

test('a standard service is bought after a recharge on the way', async ({ phone, top, sandbox }) => {
  const { stdsrv, ledger } = sandbox.world
  const group = stdsrv.consult(BUYER, '4101')
  await phone.open(chatAddress(`GROUP${group.imGroupId}`))
  const card = top.getByRole('region', { name: '服务状态' })
  await payAfterRecharge(phone, button(card, '立即下单'), '确认下单')
  await expect.poll(() => group.order).toBeDefined()
  expect(ledger.coins(BUYER)).toBe(500_00 - group.order!.sku.price)
})

test("a gamer's service is bought after a recharge on the way", async ({ phone, top, sandbox }) => {
  const { c2c, ledger } = sandbox.world
  await phone.open(chatAddress('C2CZAVADIZA20002'))
  const opener = button(top.getByRole('region', { name: '推荐服务' }), '下单').first()
  await payAfterRecharge(phone, opener, '立即支付')
  await expect(top.getByRole('region', { name: '进行中的订单' })).toContainText('待接单')
  expect(ledger.coins(BUYER)).toBe(500_00 - c2c.of(BUYER, 'buyer')[0]!.hold.amount)
})
