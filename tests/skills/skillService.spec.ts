import { expect, test } from '../fixtures'
import { payButton } from '../orders/purchaseSteps'
import { addPicture, button, dialogWith, tapTwice } from '../steps'

const [BUYER, SELLER] = ['20007', '20002']
const LIST = '/pagesService/serve/serves?gameId=1003'

test('a seller applies and is approved; a buyer orders three units with a coupon, and appeals @iphone', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
  secondUser,
}) => {
  const { coupons, gamers, ledger, skillApplications, skillOrders, staff } = sandbox.world
  ledger.deposit(BUYER, 100_00 - ledger.coins(BUYER), { type: '充值', summary: '充值' })
  coupons.redeem(BUYER, 'XINREN3')
  const orders = () => skillOrders.all.filter(({ buyerId }) => buyerId === BUYER)
  const [buyer] = await Promise.all([secondUser(gamers.get(BUYER)!.nickName), page.clock.install()])
  const listed = buyer.top.locator('.skill-card', { hasText: '弯道领航' })

  await test.step('apply', async () => {
    const card = (name: string) => top.getByRole('region', { name })
    const price = top.getByPlaceholder('请输入2V币至200V币')
    const turn = (title: string, wheel: number, text: string) =>
      button(dialogWith(top, title).locator('.van-picker-column').nth(wheel), text).tap()

    await loginAs('夜航船')
    await open('/pagesMy/service/check')
    await button(top, /极速弯道/).tap()
    await button(top, /^上分/).tap()
    await top.getByPlaceholder('请输入服务名称').fill('弯道领航')
    await addPicture(card('封面图'))
    await button(top, '会指挥').tap()
    await top.getByPlaceholder('请输入自动回复文本').fill('马上发车')
    await card('服务介绍').getByRole('textbox').fill('带你跑熟每一条赛道')
    await card('副标题').getByRole('textbox').fill('不翻车')
    await button(card('游戏区服'), '请选择').tap()
    await turn('游戏区服', 0, '官方一区')
    await button(dialogWith(top, '游戏区服'), '确定').tap()
    await price.fill('23')

    await button(top, /时间段/).tap()
    const period = dialogWith(top, '选择时间段')
    await button(period, '三').tap()
    await turn('选择时间段', 1, '03:00')
    await button(period, '确定').tap()

    await button(top.getByRole('main'), '确定').tap()
    await expect(top.getByText('一、服务信息')).toBeVisible()
    await page.clock.fastForward(5000)
    await tapTwice(button(top, '同意并继续'))
    await expect(button(top, /^上分/)).toContainText('审核中')
    staff.act('skillApplication', skillApplications.of(SELLER).at(-1)!.code, 'approve')
  })

  await test.step('find and order', async () => {
    const { page, top, open } = buyer
    await open(LIST)
    await listed.tap()
    await expect(top.locator('.price-box')).toContainText(/23币.*周一、周二、周四至周日.*01:00-03:00.*官方一区/)
    await button(top, '下单').tap()

    const plus = top.getByRole('group', { name: '数量' }).getByRole('button').last()
    await plus.tap()
    await plus.tap()
    await button(top, /优惠券/).tap()
    await top.getByRole('checkbox', { name: /新人见面券/ }).tap()
    await button(top, '确定').tap()
    await top.getByLabel('备注').fill('晚上八点')
    await button(top, '确认下单').tap()
    await expect(dialogWith(page, '确认支付')).toContainText(/您将支付66V币用于\s*夜航船/)
    await tapTwice(payButton(page))

    await expect(page).toHaveURL(/TUIChat.*20002/)
    await expect(top.getByText('马上发车')).toBeVisible()
    expect(orders()).toMatchObject([{ remark: '晚上八点', sellerId: SELLER }])
    expect(ledger.coins(BUYER)).toBe(34_00)
    await page.goBack()
    await expect(top).toContainText('实付69币')
  })

  await test.step('appeal and answer', async () => {
    const order = orders()[0]!
    await buyer.open('/pagesMsg/serviceMsg')
    await buyer.top.getByText('服务有问题时').first().tap()
    await button(buyer.top, /申诉原因/).tap()
    await button(buyer.top, '确认').tap()
    await buyer.top.getByLabel('申诉内容').fill('一直没有上线')
    await addPicture(buyer.top)
    await button(buyer.top, '提交').tap()
    await expect.poll(() => order.appeal).toMatchObject({ reason: '对方未提供服务', text: '一直没有上线' })

    await open('/pagesMsg/serviceMsg')
    await top.getByText('被玩家申诉').first().tap()
    await top.getByLabel('申诉原因').fill('已按时上线')
    await addPicture(top)
    await button(top, '提交').tap()
    await expect.poll(() => order.state).toBe('REVIEW')
  })

  await test.step('stop taking orders', async () => {
    await open('/pagesMy/service/index')
    await top.getByRole('switch', { name: '极速弯道接单' }).tap()
    await expect(top.getByRole('article').filter({ hasText: '极速弯道' })).toContainText('暂不接单')
    await buyer.open(LIST)
    await buyer.top.locator('.pull-area').evaluate(list => list.scrollTo(0, list.scrollHeight))
    await expect(listed).toContainText('休息中')
  })
})
