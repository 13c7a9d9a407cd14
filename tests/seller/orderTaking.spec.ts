/*
 * Lets one resting seller start direct orders and then platform dispatch, with a buyer on another
 * phone placing an order of each kind. The seller's page is loaded once and stays loaded, because
 * a counter for the notification sound is put into it at the start and both steps read it. Hiding
 * and showing that page plays the part of a phone call or of another app.
 */
import { SECOND } from '../../sandbox/clock'
import { cast } from '../../sandbox/market/catalogue/seeds/cast'
import { chatOn } from '../chat/fixtures'
import { expect, test } from '../fixtures'
import { confirmPayment } from '../orders/purchaseSteps'
import { button, dialogWith, setVisibility, tapTwice } from '../steps'

const BUYER = '20007'
const SELLER = cast.offline
const STOP = '接单中，请等待平台通知 …'

test('a resting seller starts both kinds of order taking, and is called to an order of each', async ({
  phone: buyer,
  secondUser,
  sandbox,
}) => {
  const { catalogue, clock, gamers, ledger } = sandbox.world
  // With dispatch closed for all sellers first, the one under test is the only one who can have it
  // open later.
  for (const other of catalogue.sellers.values()) other.isDispatchOpen = false
  // Object.assign returns the seller's own record, not a copy, so a later read of isDispatchOpen
  // sees what the page has changed.
  const record = Object.assign(catalogue.sellers.get(SELLER)!, { hasReadIntro: false })
  // 500 coins in hundredths, so that the buyer can pay for both orders.
  ledger.deposit(BUYER, 500_00, { type: '充值', summary: '充值' })
  await buyer.loginAs(gamers.get(BUYER)!.nickName)
  const { page, top, open } = await secondUser(gamers.get(SELLER)!.nickName)
  await open('/pagesMy/acceptOrderSet/acceptOrderSet')
  await page.evaluate(() => {
    // Replaces playback inside the page and counts the plays of the notification sound in a data
    // attribute on the body. A reload of the seller's page would lose both the replacement and the
    // count.
    HTMLMediaElement.prototype.play = async function () {
      if (this.src.endsWith('tip.mp3')) document.body.dataset.rings = `${Number(document.body.dataset.rings ?? 0) + 1}`
    }
  })

  await test.step('C2C: the guide, with a phone call in it, then an order from the chat', async () => {
    await buyer.open(`/pagesService/serviceC2C/detail?id=${SELLER}`)
    await expect(buyer.top).toContainText('休息中')

    await button(top, '开始接单').tap()
    await expect(button(top, /^确定\(\ds\)$/)).toBeDisabled()
    // The page is hidden while the guide's button still counts down and is disabled. Afterwards
    // the countdown must still come to its end and let the seller confirm.
    await setVisibility(page, 'hidden')
    await setVisibility(page, 'visible')
    await button(top, '确定').tap()
    await expect(top.getByRole('tab')).toHaveText([/接单中/, /休息中/])

    // The buyer's page was loaded while the seller was resting, so it is loaded again to offer the
    // order button.
    await buyer.page.reload()
    await button(buyer.top, '下单').first().tap()
    await button(buyer.top.locator('.offer'), '发送').tap()
    await button(chatOn(buyer).list, '下单').tap()
    await button(dialogWith(buyer.top, '商品总额'), '立即支付').tap()
    await confirmPayment(buyer.page)
    const banner = page.getByRole('region', { name: '订单通知' })
    await button(banner, '拒绝接单').tap()
    await expect(banner).toBeHidden()
    // One order, one ring. The dispatch step goes on from this count and expects 2.
    await expect(page.locator('body')).toHaveAttribute('data-rings', '1')
  })

  await test.step('dispatch: one service, asked for while the seller is in another app', async () => {
    const product = catalogue.products.get(record.scopeProductIds[0]!)!
    await top.getByRole('tab', { name: '平台派单' }).tap()
    await top.getByRole('checkbox', { name: '全选' }).tap()
    await top.getByRole('checkbox', { name: product.name }).tap()
    await tapTwice(button(top, '开始接单'))
    await expect(button(top, STOP)).toBeEnabled()
    expect(record.isDispatchOpen).toBe(true)
    await setVisibility(page, 'hidden')

    await buyer.open(`/pagesService/serve/stdsrvQvpDetail?id=${SELLER}`)
    await buyer.top.getByRole('heading', { name: product.name }).tap()
    await button(buyer.top.getByRole('dialog'), '聊一聊').tap()
    await expect(buyer.page).toHaveURL(/GROUP/)
    // Sandbox time moves on while the seller's page is hidden, so the test need not wait for it.
    clock.advance(2 * SECOND)

    // Checked before the page is shown again: the ring has to reach a seller who is looking at
    // another app.
    await expect(page.locator('body')).toHaveAttribute('data-rings', '2')
    await setVisibility(page, 'visible')
    const notice = top.getByRole('region', { name: '新订单' })
    await expect(notice).toContainText(product.name)
    await button(notice, '进入服务群').tap()
    await expect(page).toHaveURL(/conversationID=GROUP\w+_stdsrv_/)

    await button(buyer.top, '立即下单').first().tap()
    await button(buyer.top, '确认下单').tap()
    await confirmPayment(buyer.page)
    await expect(top.getByRole('region', { name: '服务状态' })).toContainText('待开始')
  })
})
