import type { Page } from '@playwright/test'
import { expect, type Phone } from '../fixtures'
import { button } from '../steps'

/** Answers a sheet of the simulated phone. */
export const answer = (page: Page, name: string | RegExp) => button(page.locator('.shade'), name).first().tap()

/** On the recharge page: pays through Alipay and waits for the coins. */
export async function recharge({ page, top }: Phone, yuan: string) {
  await top.getByLabel('其他金额').fill(yuan)
  await top.getByRole('radio', { name: '支付宝支付' }).tap()
  await top.getByRole('checkbox').tap()
  await button(top, /^立即支付/).tap()
  await answer(page, '确认支付')
  await expect(page.getByText('充值成功~')).toBeVisible()
}

/** For a page that the recharge returns to by itself. */
export async function rechargeAndReturn(phone: Phone, yuan: string) {
  await recharge(phone, yuan)
  await expect(phone.page).not.toHaveURL(/walletRecharge/)
}
