import type { Locator } from '@playwright/test'
import type { Server } from '../../scripts/phone.mjs'
import { expect, test, type Phone } from '../fixtures'
import { addPicture, button, dialogWith, gate, loseResponses, tapTwice } from '../steps'

/** Where "back" leads from a page that was opened by its address. */
const HOME = '/pages/post/post'

async function chooseReason(top: Locator, reason: string, typed?: string) {
  await button(top, /请选择..原因/).tap()
  await top.getByRole('radio', { name: reason }).tap()
  if (typed) await top.getByLabel('其他原因').fill(typed)
  await button(top, '确定').tap()
}

test('the seller refuses a refund and the buyer appeals', async ({ page, top, open, loginAs, secondUser, sandbox }) => {
  const order = sandbox.world.c2c.all().find(({ state }) => state === 'PENDING_REFUND')!
  const refusal = `/pagesC2cOrder/refund/reject?orderId=${order.orderId}`

  const seller = await secondUser(sandbox.world.gamers.get(order.sellerId)!.nickName)
  await seller.open(refusal)
  await expect(seller.top.getByRole('timer')).toContainText('小时')
  await chooseReason(seller.top, '其他', ' 时长已经补足 ')
  await seller.top.getByLabel('拒绝说明').fill('有截图为证')
  await expect(button(seller.top, '提交')).toBeDisabled()
  await addPicture(seller.top)
  await tapTwice(button(seller.top, '提交'))
  await expect(seller.page.getByText('操作成功')).toBeVisible()
  await expect(seller.page).toHaveURL(HOME)
  expect(order.rejection).toMatchObject({
    reason: '时长已经补足',
    text: '有截图为证',
    images: expect.stringMatching(/png$/),
  })

  await seller.open(refusal)
  await expect(seller.top.getByText('拒绝退款的时限已过，已不能再进行操作')).toBeVisible()
  await expect(button(seller.top, '取消')).toHaveCount(0)
  await button(seller.top, '确认').tap()
  await expect(seller.page).toHaveURL(HOME)

  await loginAs()
  await open(`/pagesC2cOrder/appeal?orderId=${order.orderId}`)
  await chooseReason(top, '凭证与实际不符')
  await top.getByLabel('申诉内容').fill('截图不是这一局的')
  sandbox.faults.add({
    path: '/c2c/order/customerAppeal',
    status: 200,
    body: { code: 'busy', message: '系统繁忙' },
    times: 1,
  })
  await button(top, '提交').tap()
  await expect(page.getByText('系统繁忙')).toBeVisible()
  await loseResponses(page, '/c2c/order/customerAppeal')
  await button(top, '提交').tap()
  await expect(page.getByText('订单状态已更新')).toBeVisible()
  await expect(page).toHaveURL(HOME)
  expect(order.appeal).toMatchObject({ reason: '凭证与实际不符', text: '截图不是这一局的', images: '' })

  sandbox.world.c2c.decideAppeal(order, 'supportBuyer', '核实后同意退款')
  await open(`/pagesC2cOrder/refund/record?orderRefundId=${order.refund!.orderRefundId}`)
  await expect(top.locator('.order-info-card')).toHaveText([/核实后同意退款/, /退款原因：服务时长不足/])
})

/** Fills in an appeal against a finished standard order, which it returns. */
async function writeAppeal({ top, open, loginAs }: Phone, { world }: Server['sandbox']) {
  const { imGroupId, order } = world.stdsrv.groups.all().find(({ state }) => state === 'WAIT_COMMENT')!
  await loginAs()
  await open(`/pagesStdsrvOrder/appeal?orderId=${order!.orderId}&imGroupId=${imGroupId}`)
  await chooseReason(top, '其他', '没有打完')
  await top.getByLabel('申诉内容').fill('只玩了一半')
  return order!
}

test('an appeal can be left while it is being sent, and its sender hears of it', async ({ phone, sandbox }) => {
  const { page, top } = phone
  await writeAppeal(phone, sandbox)
  const { until, release } = gate()
  sandbox.faults.add({ path: /refundAppeal/, until })
  await button(top, '提交').tap()
  await expect(page.getByText('提交中...')).toBeVisible()
  await page.goBack()
  await button(dialogWith(page, '退出后内容将清空'), '退出').tap()
  await expect(page).toHaveURL(HOME)
  release()
  await expect(page.getByText('提交成功')).toBeVisible()
})

test('the appeal of a standard order becomes its refund', async ({ phone, sandbox }) => {
  const { page, top, open } = phone
  const order = await writeAppeal(phone, sandbox)
  await addPicture(top)
  await button(top, '提交').tap()
  await expect(page).toHaveURL(/\/pagesStdsrvOrder\/user\/detail/)
  const { orderRefundId } = order.refunds.at(-1)!
  expect(new URL(page.url()).search).toBe(`?orderId=${order.orderId}&orderRefundId=${orderRefundId}`)

  sandbox.faults.add({ path: /orderRefundHistory/, drop: true })
  await open(`/pagesStdsrvOrder/refund/record?orderRefundId=${orderRefundId}`)
  await expect(button(top, '点击重试')).toBeVisible()
  sandbox.faults.clear()
  await button(top, '点击重试').tap()
  await expect(top.locator('.order-info-card')).toHaveText(/退款原因：没有打完.*退款说明：只玩了一半/)
  await expect(button(top, '查看图片1')).toBeVisible()
})
