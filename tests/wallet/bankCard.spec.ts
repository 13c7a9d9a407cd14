import { expect, test } from '../fixtures'
import { button, dialogWith } from '../steps'

test.use({ build: process.env.BUILT_GALLERY })

test('a bank card is bound to the bank that the wheel was flung to', async ({ page, top, open, loginAs }) => {
  const form = dialogWith(top, '绑定银行卡')
  await loginAs()
  await open('/dev?show=bindBank')
  await button(top, '现在绑定').tap()
  await form.getByLabel('姓名').fill('张三')
  await form.getByLabel('卡号').fill('6222000011112222333')
  await button(form, '确定').tap()
  await expect(page.getByText('请选择银行')).toHaveCount(2) // the row and the toast

  await form.getByText('请选择银行').tap()
  // The button is tapped while the wheel still glides to its last bank.
  await top.locator('.van-picker-column').evaluate(target => {
    for (const [type, clientY] of Object.entries({ touchstart: 400, touchmove: 300, touchend: 300 })) {
      target.dispatchEvent(new TouchEvent(type, { touches: [new Touch({ identifier: 1, target, clientY })] }))
    }
    target.closest('.popup-body')!.querySelector('button')!.click()
  })
  await expect(form).toContainText('云港银行')

  await button(form, '确定').tap()
  await button(top, '取消').tap()
  await expect(form.getByLabel('姓名')).toHaveValue('张三')
  await button(form, '确定').tap()
  await button(top, '确定绑定').tap()
  await expect(top.getByText('云港银行 尾号2333')).toBeVisible()
  await expect(top.getByRole('dialog')).toHaveCount(0)
})
