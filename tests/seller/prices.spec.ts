import { expect, test } from '../fixtures'
import { button, dialogWith, tapTwice } from '../steps'

test('a seller sets prices across a phone call, and a buyer sees them', async ({
  page,
  top,
  open,
  loginAs,
  secondUser,
}) => {
  const editor = dialogWith(top, '常规折扣价(V币)')
  const normalRate = editor.getByLabel('请输入常规折扣范围')
  const turn = (name: string) => editor.getByRole('switch', { name }).tap()
  const tick = (name: string) => top.getByRole('checkbox', { name })
  async function save() {
    await tapTwice(button(editor, '保存'))
    await expect(editor).toBeHidden()
  }

  await loginAs('小鱼干')
  await open('/pagesMy/acceptOrderSet/acceptOrderSet')
  await button(top, '添加游戏').tap()
  await dialogWith(top, '配置游戏').getByRole('button', { pressed: false }).filter({ hasText: /./ }).first().tap()

  await test.step('an empty field is not filled in unseen', async () => {
    await tick('排位双排').tap()
    await normalRate.tap()
    await button(editor, '保存').tap()
    await expect(page.getByText('请填写常规折扣范围')).toBeVisible()
    await normalRate.pressSequentially('9.')
    await expect(normalRate).toHaveValue('9')
    await turn('设为优先推荐')
    await expect(normalRate).toHaveValue('60')
    await save()
  })

  await test.step('the call takes neither the saved edit nor the half-typed rate', async () => {
    await tick('轻松一局').tap()
    await normalRate.fill('8')
    await normalRate.dispatchEvent('blur')
    for (const state of ['hidden', 'visible'])
      await page.evaluate(value => {
        Object.defineProperty(document, 'visibilityState', { value, configurable: true })
        document.dispatchEvent(new Event('visibilitychange'))
      }, state)
    await page.keyboard.type('5')
    await expect(editor).toContainText('10.625V')
    await turn('设为优先推荐')
    await save()
  })

  await tick('娱乐陪玩').tap()
  await normalRate.fill('90')
  await turn('首单折扣')
  await editor.getByLabel('请输入首单折扣范围').fill('7')
  await turn('设为优先推荐')
  await save()

  await page.goBack()
  await button(top, '暂不退出').tap()
  await tapTwice(button(top, '提交配置'))
  await expect(top.getByText('已配置服务3/6')).toBeVisible()

  const buyer = await secondUser('风见')
  await buyer.open('/pagesService/serviceC2C/detail?id=20018')
  // In slot order. Buyers pay whole hundredths.
  await expect(buyer.top.locator('.sku-card')).toHaveText([
    /排位双排\s*18币/,
    /轻松一局\s*10\.62币/,
    /娱乐陪玩\s*首单价\s*3折\s*15币/,
  ])
})
