import { expect, test } from '../login/fixtures'
import { button, tapTwice } from '../steps'

test('a new account redeems a code; the seller who logs in next sees nothing of it', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
  tap,
  loginByCode,
}) => {
  test.slow()
  const { gamerId, nickName } = sandbox.world.register('13900000002')
  await loginAs(nickName)
  await open('/pages/mine/mine')
  await expect(top.getByText(`UID:${gamerId}`)).toBeVisible()
  await expect(button(top, '立即解锁')).toBeVisible()

  await tap('优惠券')
  await expect(top.getByText('暂无优惠券')).toBeVisible()
  await top.getByLabel('兑换码').fill('ZHE85')
  await tapTwice(button(top, '兑换'))
  await expect(top.getByText('8.5折优惠券')).toBeVisible()
  await expect(page.getByText('你已经领取过')).toBeHidden()
  await tap('关闭')
  await tap('服务八五折券的使用说明')
  await expect(top.getByText('无门槛，需支付订单金额85%')).toBeVisible()
  await button(top.getByRole('dialog'), '去使用').tap()
  await expect(page).toHaveURL(/stdsrvServes\?couponId=\d+/)
  await tap('返回')
  await expect(top).toHaveAttribute('data-page', 'pagesMy/coupon')

  sandbox.sessions.closeAll(gamerId)
  await expect(top).toHaveAttribute('data-page', 'pagesPassport/index')
  await expect(page.getByText(nickName)).toHaveCount(0)

  await loginByCode('13800000002')
  await expect(top.getByRole('heading', { name: '夜航船' })).toBeVisible()
  await expect(button(top, '立即查看')).toBeVisible()
  await tap('Morvane商城')
  await tap('星穹旅团')
  await expect(page).toHaveURL('/pagesShop/shop?gameId=1001')
  await tap('返回')
  await button(top, /接单中/).tap()
  await expect(page).toHaveURL('/pagesMy/acceptOrderSet/acceptOrderSet')
})

test('a guest who declines the login is not asked again', async ({ page, top, open, tap }) => {
  for (const leave of [() => tap('返回'), () => page.goBack()]) {
    await open('/pagesTabbar/mine/mine')
    await expect(top).toHaveAttribute('data-page', 'pagesPassport/index')
    await expect(page).toHaveURL(/pagesPassport/) // the browser has an entry to go back from
    await leave()
    await expect(top).toHaveAttribute('data-page', 'pages/post/post')
  }
})

test('responses without data leave a retry, and a redeemed coupon in the list', async ({
  top,
  open,
  loginAs,
  sandbox,
  tap,
}) => {
  const change = () => ({ code: 'succ' })
  sandbox.faults.add({ path: '/getGamerBaseInfoForMyInfoPage', change, times: 1 })
  sandbox.faults.add({ path: '/couponRedemption', change })
  await loginAs('夜航船')
  await open('/pages/mine/mine')
  await tap('点击重试')
  await tap('优惠券')
  await top.getByLabel('兑换码').fill('ZHE85')
  await tap('兑换')
  await expect(top.getByRole('heading', { name: '服务八五折券' })).toBeVisible()
})
