import { expect, test } from '../fixtures'
import { payButton } from '../orders/purchaseSteps'
import { addPicture, button, dialogWith, tapTwice } from '../steps'

const [BUYER, SELLER] = ['20007', '20002']

test('three units are bought with a coupon, appealed, and the seller answers', async ({
  phone,
  sandbox,
  secondUser,
}) => {
  const { page, top, open, loginAs } = phone
  const { coupons, gamers, ledger, skillOrders } = sandbox.world
  ledger.deposit(BUYER, 100_00 - ledger.coins(BUYER), { type: '充值', summary: '充值' })
  coupons.redeem(BUYER, 'XINREN3')
  await loginAs(gamers.get(BUYER)!.nickName)

  await open('/pagesOrder/buyServe?id=6101')
  const plus = top.getByRole('group', { name: '数量' }).getByRole('button').last()
  await plus.tap()
  await plus.tap()
  await button(top, /优惠券/).tap()
  await top.getByRole('checkbox', { name: /新人见面券/ }).tap()
  await button(top, '确定').tap()
  await top.getByLabel('备注').fill('晚上八点')
  await button(top, '确认下单').tap()
  await expect(dialogWith(page, '确认支付')).toContainText(/您将支付33V币用于\s*夜航船/)
  await tapTwice(payButton(page))

  await expect(page).toHaveURL(/TUIChat.*20002/)
  const orders = skillOrders.all.filter(({ buyerId }) => buyerId === BUYER)
  expect(orders).toMatchObject([{ remark: '晚上八点', sellerId: SELLER }])
  expect(ledger.coins(BUYER)).toBe(67_00)
  await page.goBack()
  await expect(top).toContainText('实付36币')

  const order = orders[0]!
  await open(`/pagesOrder/userOrder/orderAppeal?orderId=${order.id}&gamerId=${SELLER}`)
  await button(top, /申诉原因/).tap()
  await button(top, '确认').tap()
  await top.getByLabel('申诉内容').fill('一直没有上线')
  await addPicture(top)
  await button(top, '提交').tap()
  await expect.poll(() => order.appeal).toMatchObject({ reason: '对方未提供服务', text: '一直没有上线' })

  const seller = await secondUser('夜航船')
  await seller.open(`/pagesOrder/serviceOrder/uploadVoucher?orderId=${order.id}&gamerId=${BUYER}`)
  await seller.top.getByLabel('申诉原因').fill('已按时上线')
  await addPicture(seller.top)
  await button(seller.top, '提交').tap()
  await expect.poll(() => order.state).toBe('REVIEW')
})
