import { expect, test } from '../fixtures'
import { addPicture, button, dialogWith, tapTwice } from '../steps'

test('a seller applies, is rejected, applies again and is found; then edits and stops taking orders', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
  secondUser,
}) => {
  const { staff, skillApplications } = sandbox.world
  const application = () => skillApplications.of('20002').at(-1)!
  const review = (action: string) => staff.act('skillApplication', application().code, action)
  const card = (name: string) => top.getByRole('region', { name })
  const price = top.getByPlaceholder('请输入2V币至200V币')

  async function turn(title: string, wheel: number, texts: string[]) {
    const column = dialogWith(top, title).locator('.van-picker-column').nth(wheel)
    for (const text of texts) await button(column, text).tap()
  }
  async function send() {
    await button(top.getByRole('main'), '确定').tap()
    await expect(top.getByText('一、服务信息')).toBeVisible()
    await page.clock.fastForward(5000)
    await tapTwice(button(top, '同意并继续'))
    await expect(top).not.toHaveAttribute('data-page', 'pagesMy/service/edit')
  }

  await page.clock.install()
  await loginAs('夜航船')
  await open('/pagesMy/service/index')
  await button(top, '申请更多服务').tap()
  await button(top, /极速弯道/).tap()
  await button(top, /^上分/).tap()

  await test.step('apply', async () => {
    await top.getByPlaceholder('请输入服务名称').fill('弯道领航')
    await addPicture(card('封面图'))
    await button(top, '会指挥').tap()
    await top.getByPlaceholder('请输入自动回复文本').fill('马上发车')
    await card('服务介绍').getByRole('textbox').fill('带你跑熟每一条赛道')
    await card('副标题').getByRole('textbox').fill('不翻车')
    await button(card('游戏区服'), '请选择').tap()
    await turn('游戏区服', 0, ['官方一区'])
    await button(dialogWith(top, '游戏区服'), '确定').tap()
    await price.fill('500')
    await price.blur()
    await expect(page.getByText('次价格不得大于200')).toBeVisible()
    await price.fill('23')

    await button(top, /时间段/).tap()
    const period = dialogWith(top, '选择时间段')
    await button(period, '三').tap()
    await turn('选择时间段', 1, ['03:00'])
    await button(period, '确定').tap()
    await expect(card('接单时间')).toContainText('每周一、周二、周四至周日')
    await send()
    await expect(button(top, /^上分/)).toContainText('审核中')
  })

  await test.step('be rejected and apply again', async () => {
    review('reject')
    await open('/pagesMy/service/index')
    await button(top, /极速弯道.*审核未通过/).tap()
    await button(dialogWith(top, '封面图不符合要求'), '我知道了').tap()
    await expect(price).toHaveValue('23')
    await send()
    await button(top, /极速弯道.*审核中/).tap()
    await expect(page.getByText('当前服务信息正在审核中')).toBeVisible()
    review('approve')
  })

  const buyer = await secondUser('阿柚')
  const found = buyer.top.locator('.skill-card', { hasText: '弯道领航' })
  await test.step('be found', async () => {
    await buyer.open('/pagesService/serve/serves?gameId=1003')
    await found.tap()
    for (const text of ['23币', '周一、周二、周四至周日', '01:00-03:00', '官方一区'])
      await expect(buyer.top.locator('.price-box')).toContainText(text)
  })

  await test.step('edit, and switch order taking off', async () => {
    await top.getByRole('tab', { name: '全部' }).tap()
    await button(top, '极速弯道 上分').tap()
    await price.fill('31')
    await send()
    review('approve')
    await top.getByRole('switch', { name: '极速弯道接单' }).tap()
    await expect(top.getByRole('article').filter({ hasText: '极速弯道' })).toContainText(/31币.*暂不接单/)
    await buyer.open('/pagesService/serve/serves?gameId=1003')
    await buyer.top.locator('.pull-area').evaluate(list => list.scrollTo(0, list.scrollHeight))
    await expect(found).toContainText(/31币.*休息中/)
  })
})
