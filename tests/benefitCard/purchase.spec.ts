import { DAY } from '../../sandbox/clock'
import { expect, test } from '../login/fixtures'
import { button, dialogWith, tapTwice, webPage } from '../steps'
import { answer } from '../wallet/rechargeSteps'

const ORDER = '/pagesOrder/benefitCardOrderCreate?gameId=1002&cardId=6002&cardTierId=60021'

test('a player binds the account, buys a card, and receives its gifts until it expires', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
  tap,
  typeCode,
}) => {
  await loginAs('夜航船')
  await open('/pagesOrder/benefitCard/myBenefitCard')
  await tap('立即开通')
  await tap('发送验证码')
  await typeCode({ tel: '13800000002' })
  await expect(button(top, '走，看看去！')).toBeVisible()

  await open('/pagesShop/benefitCard?gameId=1002')
  await tap('立即开通')
  const pay = button(top, '立即支付')
  await pay.tap()
  await button(dialogWith(top, '选择游戏角色'), '确定').tap()
  await expect(top.getByText('晨曦之城 | 夜航船')).toBeVisible()
  await top.getByRole('radio', { name: '支付宝支付' }).tap()
  await tapTwice(pay)
  const payAtAlipay = button(webPage(page).locator('.sheet'), '确认支付')
  await payAtAlipay.waitFor()
  await page.reload()
  await payAtAlipay.tap()
  await expect(top.getByText('开通成功')).toBeVisible()
  await tap('确认')
  await expect(top).toHaveAttribute('data-page', 'pagesOrder/benefitCard/buyRecordDetail')

  await open('/pagesOrder/benefitCard/myBenefitCard')
  const card = top.getByRole('article')
  await tapTwice(button(card, '领取礼包'))
  await expect(dialogWith(top, '领取成功')).toContainText('山海月卡每日礼包')
  await page.goBack()
  await expect(card).toContainText(/已领\s*1\/30.*明日可领/)

  sandbox.world.clock.advance(DAY)
  await card.getByRole('button', { name: /^查看/ }).tap()
  await tap('领取')
  await expect(dialogWith(top, '领取成功')).toBeVisible()
  await page.goBack()
  await expect(button(top, '明日可领')).toBeDisabled()
  sandbox.world.clock.advance(29 * DAY)
  await page.goBack()
  await expect(card).toContainText(/已领\s*2\/30.*已在.*过期.*再次购买/)
  await button(card, '移除权益卡').tap()
  await page.getByRole('button', { name: '确认' }).tap()
  await expect(top.getByText('您还未开通Morvane权益卡哟~')).toBeVisible()
  await top.getByRole('tab', { name: '领取记录' }).tap()
  await expect(top.getByText(/山海月卡-标准月卡-每日礼包/)).toHaveCount(2)
})

test('an order that was not paid is cancelled, or blocks the next until it is', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
  tap,
}) => {
  const orders = () => sandbox.world.benefitCards.orders.of('20001')
  const before = (await loginAs('阿柚'), orders().length)
  await open(ORDER)
  const pay = button(top, '立即支付')
  await pay.tap()
  await button(dialogWith(top, '选择游戏角色'), '确定').tap()
  await expect(top.getByText('晨曦之城 | 阿柚')).toBeVisible()
  await pay.tap()
  await answer(page, '阿柚')
  await answer(page, '模拟扣款失败')
  await expect.poll(() => orders()[0]!.state).toBe('CANCEL')
  expect(orders()).toHaveLength(before + 1)

  await top.getByRole('radio', { name: '支付宝支付' }).tap()
  await pay.tap()
  await button(webPage(page).locator('.sheet'), '模拟扣款失败').tap()
  await expect(page.getByText('未查询到支付状态')).toBeVisible()
  const record = top.getByRole('article').first()
  await expect(record).toContainText('待支付')

  await open(ORDER)
  await pay.tap()
  await tap('去处理')
  await record.tap()
  await tap('取消订单')
  await page.getByRole('dialog').getByRole('button', { name: '取消订单' }).tap()
  await expect(top.getByText('交易取消')).toBeVisible()
  await page.goBack()
  await expect(record).toContainText('交易取消')
})
