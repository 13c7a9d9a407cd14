import type { Page } from '@playwright/test'

export const payButton = (page: Page) =>
  page.getByRole('dialog').filter({ hasText: '确认支付' }).getByRole('button', { name: '立即支付' })

/** Accepts the pay confirmation of either purchase sheet. */
export const confirmPayment = (page: Page) => payButton(page).click()
