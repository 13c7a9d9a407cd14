/*
 * Walks a new account through the whole way to selling: application, contract, profile, prices and
 * a first order paid by a second user. The seller's page is opened once, and from then on it is
 * moved by taps alone, so each step starts on the page where the one before it ended. Staff
 * approval comes from the sandbox world, and the ledger confirms what the buyer paid in the end.
 */
import { readFile } from 'node:fs/promises'
import { chatOn } from '../chat/fixtures'
import { expect, test } from '../fixtures'
import { addServicePictures, openSheet, recordVoice } from '../mine/profileSteps'
import { confirmPayment } from '../orders/purchaseSteps'
import { addPicture, button, dialogWith, setVisibility, tapTwice } from '../steps'
import { signContract } from './signContract'

const BUYER = '20007'
const GAME = '星穹旅团'

// The seller's app is loaded once, so whatever it remembers from before the contract would show.
test('a new account goes from its application to its first paid order @iphone', async ({
  phone,
  sandbox,
  secondUser,
}) => {
  // Triples Playwright's time limit, as five long steps share one test.
  test.slow()
  const { page, top } = phone
  const { staff, gamers, ledger } = sandbox.world
  const { gamerId, nickName } = sandbox.world.register('13900000077')
  const sheet = openSheet(phone)
  // Taps the named buttons one after the other, each after the last tap has finished, so a list of
  // names reads as a path through the pages.
  async function tap(...names: string[]) {
    for (const name of names) await button(top, name).tap()
  }
  // Hides and shows the page again without a reload. The seller's app gets a chance to notice the
  // approval and keeps whatever it has in memory.
  async function comeBackLater() {
    await setVisibility(page, 'hidden')
    await setVisibility(page, 'visible')
  }
  await phone.loginAs(nickName)
  await phone.open('/pages/mine/mine')

  await test.step('application', async () => {
    await tap('立即解锁', '去解锁')
    await expect(page.getByText('请先完成前置任务~')).toBeVisible()
    await tap('去实名', '实名认证 去认证')
    await top.getByLabel('姓名').fill('张三')
    await top.getByLabel('身份证号').fill('990101199801010011')
    await tap('提交')
    await expect(top.getByText('9901**********0011')).toBeVisible()
    await tap('返回', '绑定Dorwane 去绑定')
    await page.getByRole('button', { name: '新来的' }).tap()
    await expect(button(top, '绑定Dorwane 已绑定')).toBeVisible()
    await tap('返回')
    // Real name and club are the two tasks that blocked the first attempt. Both must be marked as
    // done before the application is tried again.
    await expect(top.getByRole('img', { name: '已完成' })).toHaveCount(2)

    await tap('去解锁', GAME)
    await addPicture(top.getByRole('region', { name: '游戏实力截图' }))
    await top.getByRole('textbox', { name: '游戏昵称' }).fill('新人')
    await top.getByRole('textbox', { name: '自我介绍' }).fill('晚上都在')
    await expect(button(top, '提交')).not.toHaveClass(/disabled/)
    await tapTwice(button(top, '提交'))
    await expect(button(top, '审核中')).toBeDisabled()
    staff.act('application', gamerId, 'approve')
    await comeBackLater()
  })

  await test.step('contract', async () => {
    await tap('激活权益')
    await signContract(phone)
    // Without a viewer the browser saves the file.
    await page.evaluate(() => Object.defineProperty(navigator, 'pdfViewerEnabled', { value: false }))
    // The wait for the download is listed first, so it is already listening when the tap is made.
    const [download] = await Promise.all([page.waitForEvent('download'), tap('查看协议')])
    expect(await readFile(await download.path(), 'latin1')).toMatch(/^%PDF-/)
    await tap('返回')
    await expect(top).toContainText('您已成为签约vazUZE')
  })

  await test.step('profile', async () => {
    await tap('服务', '开始接单', '立即前往', '性别')
    await button(sheet, '确认').tap()
    await tap('个性标签')
    // Picks a tag that is not pressed yet, since a tap on a pressed one could take it away.
    await top.locator('[aria-pressed=false]').first().tap()
    await tap('确定', '个人介绍')
    await sheet.getByRole('textbox').fill('新人报到')
    await button(sheet, '确定').tap()
    await recordVoice(phone)
    await addServicePictures(phone, 'public/static/icon-192.png')
    await tap('返回')
    await button(dialogWith(top, '若以后需要修改资料'), '确定').tap()
  })

  await test.step('prices, and the switch', async () => {
    await tap('添加游戏', GAME)
    // Rates are percentages of a service's base price: 70% of 30 gives 21 coins, 85% of 12.5 gives
    // 10.625. Just the second service has a first-order rate, 30% of 50, which is 15. The buyer's
    // cards below show these results.
    for (const { name, rate, firstRate } of [
      { name: '排位双排', rate: '70' },
      { name: '娱乐陪玩', rate: '90', firstRate: '30' },
      { name: '轻松一局', rate: '85' },
    ]) {
      await top.getByRole('checkbox', { name }).tap()
      await sheet.getByLabel('请输入常规折扣范围').fill(rate)
      if (firstRate) {
        await sheet.getByRole('switch', { name: '首单折扣' }).tap()
        await sheet.getByLabel('请输入首单折扣范围').fill(firstRate)
      }
      await sheet.getByRole('switch', { name: '设为优先推荐' }).tap()
      await tap('保存')
      // The sheet must be gone before the next round, as it would cover the checkbox of the next
      // service.
      await expect(sheet).toBeHidden()
    }
    await tapTwice(button(top, '提交配置'))
    await expect(top.getByText('已配置服务3/6')).toBeVisible()
    await tap('开始接单', '确定')
    // Both tabs are matched in order, so the seller now stands as taking orders.
    await expect(top.getByRole('tab')).toHaveText([/接单中/, /休息中/])
  })

  await test.step('the first order', async () => {
    // Read before the buyer does anything, so that the final check sees the cost of this order
    // alone.
    const coins = ledger.coins(BUYER)
    const buyer = await secondUser(gamers.get(BUYER)!.nickName)
    await buyer.open('/pagesTabbar/serviceC2C/index')
    await button(buyer.top, '墨染江湖').tap() // the list starts with the buyer's own game
    await button(buyer.top, GAME).tap()
    await buyer.top.getByRole('search').getByRole('textbox').fill(nickName)
    await button(buyer.top, '搜索').tap()
    await button(buyer.top, `找${nickName}下单`).tap()
    const cards = buyer.top.locator('.sku-card')
    // In slot order. Buyers pay whole hundredths of the seller's 10.625.
    await expect(cards).toHaveText([/排位双排\s*21币/, /娱乐陪玩\s*首单价\s*3折\s*15币/, /轻松一局\s*10\.62币/])
    // The last card is the one with the fraction, chosen so that the payment tests the rounding:
    // 10.625 is charged as 10.62.
    await button(cards.last(), '下单').tap()
    await button(buyer.top.locator('.offer'), '发送').tap()
    await button(chatOn(buyer).list, '下单').tap()
    await button(dialogWith(buyer.top, '商品总额'), '立即支付').tap()
    await confirmPayment(buyer.page)

    // Back on the seller's phone, where the order has to show up as a notification without the
    // page being opened again.
    await button(page.getByRole('region', { name: '订单通知' }), /^接单/).tap()
    await expect(buyer.top.getByRole('region', { name: '进行中的订单' })).toContainText('进行中')
    expect(ledger.coins(BUYER)).toBe(coins - 10_62)
  })
})
