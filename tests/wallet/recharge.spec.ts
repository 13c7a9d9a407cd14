import { expect, test as base } from '../fixtures'
import { button, gate, tapTwice } from '../steps'
import { answer, rechargeAndReturn } from './rechargeSteps'

const BUYER = '20007' // has 60 coins and no orders
const RECHARGE = '/pagesOrder/walletRecharge'

/** `expectCoins` checks the recharge page against the ledger. */
const test = base.extend<{ expectCoins: (coins: number) => Promise<void> }>({
  expectCoins: ({ top, sandbox }, use) =>
    use(async coins => {
      await expect(top.locator('.balance b')).toHaveText(coins.toFixed(2))
      expect(sandbox.world.ledger.coins(BUYER)).toBe(coins * 100)
    }),
})
test.beforeEach(({ loginAs, sandbox }) => loginAs(sandbox.world.gamers.get(BUYER)!.nickName))

for (const channel of ['微信支付', '支付宝支付']) {
  test(`${channel}: refused, abandoned, paid, and paid with the status lost`, async ({
    phone,
    sandbox,
    expectCoins,
  }) => {
    const { page, top } = phone
    const pay = button(top, /^立即支付/)
    async function finishWith(ending: string) {
      if (channel === '微信支付') await answer(page, '阿柚')
      await answer(page, ending)
    }
    await phone.open('/pagesWallet/myWallet')
    await expect(button(top, '60.00')).toBeVisible()
    await expect(button(top, '提现')).toBeHidden()
    await button(top, '充值').tap()
    await top.getByRole('radio', { name: '30V币 30元' }).tap()
    await top.getByRole('radio', { name: channel }).tap()
    await pay.tap()
    await expect(page.getByText('请阅读并同意充值服务协议~')).toBeVisible()
    await top.getByRole('checkbox').tap()

    for (const ending of ['模拟扣款失败', '取消']) {
      await pay.tap()
      await finishWith(ending)
      await expect(page.getByText('支付失败', { exact: true })).toBeVisible()
      await expect(page.getByText('支付失败', { exact: true })).toBeHidden()
    }
    await expectCoins(60)

    const creation = gate()
    sandbox.faults.add({ path: 'createPayRecharge', until: creation.until })
    await tapTwice(pay)
    creation.release()
    await finishWith('确认支付')
    await expect(page.getByText('充值成功~')).toBeVisible()
    await expect(page.locator('.shade')).toHaveCount(0)
    await expectCoins(90)

    sandbox.faults.add({ path: 'queryRechargePayStatus', drop: true })
    await top.getByLabel('其他金额').fill('12.5')
    await pay.tap()
    await finishWith('确认支付')
    await expect(page.getByText('网络异常！')).toBeVisible()
    await expectCoins(102.5)

    await button(top, '返回').tap()
    await button(top, '102.50').tap()
    await expect(top.locator('.bill-row b')).toHaveText(['+12.50', '+30.00', '+60.00'])
  })
}

test('Apple: refused, abandoned, paid, and credited once after its verification was lost', async ({
  phone,
  sandbox,
  expectCoins,
  expectProblem,
}) => {
  const { page, top } = phone
  const pay = button(top, /^立即支付/)
  await page.addInitScript(() => (window.phoneContainer = { platform: 'ios' }))
  await phone.open(RECHARGE)
  await top.getByRole('checkbox').tap()
  await expect(top.getByLabel('其他金额')).toBeHidden()
  for (const ending of ['模拟扣款失败', '取消']) {
    await pay.tap()
    await answer(page, ending)
    await expect(page.getByText('支付失败~')).toBeVisible()
    await expect(page.getByText('支付失败~')).toBeHidden()
  }
  await pay.tap()
  await answer(page, '购买')
  await expect(page.getByText('支付完成,V币已到账')).toBeVisible()
  await expectCoins(66)

  // The server credits the purchase, but the app never hears of it.
  const restore = sandbox.faults.add({ path: 'applePayVerify', change: () => 'lost' })
  await pay.tap()
  await answer(page, '购买')
  await expect(page.getByText('有一笔充值尚未到账')).toBeVisible()
  await expectProblem(/apple支付失败/)
  restore()

  const verification = gate()
  sandbox.faults.add({ path: 'applePayVerify', until: verification.until })
  await phone.open(RECHARGE)
  await expect(top.getByRole('status')).toContainText('正在同步')
  await pay.tap()
  await expect(page.getByText('正在同步订单请稍后')).toBeVisible()
  verification.release()
  await expect(top.getByRole('status')).toBeHidden()
  await expectCoins(72)
  expect(await page.evaluate(() => localStorage.getItem('sandbox:apple'))).toBe('[]')
})

test('a return page that is no longer open is relaunched, once', async ({ phone }) => {
  const { page } = phone
  await phone.open('/pagesWallet/myWallet')
  await page.evaluate(() => localStorage.setItem('rechargeRedirectUrl', '"/pagesWallet/detailedView?type=bill"'))
  await button(phone.top, '充值').tap()
  await rechargeAndReturn(phone, '5')
  await expect(page).toHaveURL(/detailedView\?type=bill/)
  expect(await page.evaluate(() => localStorage.getItem('rechargeRedirectUrl'))).toBeNull()
})
