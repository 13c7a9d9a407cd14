import { http } from '@/utils/network/http'

/** The proof form's request for this order. */
export const uploadScreenshot = (orderId: string) => (screenshotDesc: string, imageKeys: string[]) =>
  http.post('/c2c/order/uploadScreenshot', { orderId, screenshotDesc, screenshots: imageKeys.join(',') })
