import { expect, type Phone } from '../fixtures'
import { button, pickFiles } from '../steps'

type Photo = Parameters<typeof pickFiles>[1]

export const openSheet = ({ top }: Phone) => top.locator('[role=dialog]:not([inert])')

/** On the crop page: picks the photo and waits until it can be moved. */
export async function framePhoto({ top }: Phone, photo: Photo) {
  await pickFiles(button(top, '相册'), photo)
  await top.locator('.cropper-view-box').tap({ trial: true, force: true })
  await expect(top.locator('.van-overlay')).toBeHidden()
}

export async function recordVoice(phone: Phone) {
  const sheet = openSheet(phone)
  await phone.page.context().grantPermissions(['microphone'])
  await button(phone.top, '语音介绍').tap()
  await button(sheet, '开始录制').tap()
  await expect(sheet.locator('.record-count')).toHaveText(/0[4-9]/, { timeout: 10_000 })
  await button(sheet, '停止录制').tap()
  await button(sheet, '上传录音').tap()
}

/** Saves the photo in each of a seller's picture sets; with `replace`, in place of the set's first one. */
export async function addServicePictures(phone: Phone, photo: Photo, { replace = false } = {}) {
  const { top } = phone
  const sheet = openSheet(phone)
  const uploaded = 'img[src*="srv_gamer_img"]'
  for (const name of ['封面图', '服务背景图', '游戏技能图']) {
    await button(top, name).tap()
    if (replace) await button(sheet, '删除').first().tap()
    if (name === '封面图') {
      await button(sheet, '添加图片').tap()
      await framePhoto(phone, photo)
      await button(top, '确定').tap()
    } else await pickFiles(button(sheet, '添加图片'), photo)
    await expect(sheet.locator(uploaded)).toBeVisible()
    await button(sheet, '确定').tap()
    await button(top, '我知道了').tap()
    await expect(top.getByRole('region', { name }).locator(uploaded)).toBeAttached()
  }
}
