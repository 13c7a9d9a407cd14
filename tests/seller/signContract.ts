/*
 * Signs a contract for the seller tests: game, personal details, signature, confirmation. The
 * caller must have the game picker open already.
 */
import { expect, type Phone } from '../fixtures'
import { button, dialogWith, expectAboveKeyboard, tapTwice } from '../steps'

/** From the open game picker to the signature in the simulated mini program. */
export async function signContract({ page, top }: Phone) {
  await button(top, '星穹旅团').tap()
  await button(top, '下一步').tap()
  const form = dialogWith(top, '请确认实名相关信息')
  await form.getByLabel('微信号').fill('new_gamer')
  const address = form.getByLabel('联系地址')
  await address.fill('杭州市文一路1号')
  await expectAboveKeyboard(form, address)
  await tapTwice(button(form, '激活权益'))
  // The signature dialog belongs to the page, outside the top view, and comes after this notice.
  await expect(top.getByText('合同准备中...')).toBeVisible()
  await button(dialogWith(page, '电子签署'), '确认签署').tap()
  await button(dialogWith(top, '签约成功'), '确定').tap()
}
