import type { Page } from '@playwright/test'
import { dialogWith } from '../steps'

export const payButton = (page: Page) => dialogWith(page, '确认支付').getByRole('button', { name: '立即支付' })

/** Accepts the pay confirmation of either purchase sheet. */
export const confirmPayment = (page: Page) => payButton(page).click()
