import { expect, test } from '../fixtures'
import { button, dialogWith, pickFiles } from '../steps'

test('the mine tab shows a new nickname on the way back from the editor', async ({ top, open, loginAs }) => {
  await loginAs('阿柚')
  await open('/pages/mine/mine')
  await top.getByRole('button', { name: '编辑资料' }).first().tap()
  await button(top, '昵称').tap()
  await top.getByPlaceholder('输入昵称').fill('<b>柚</b>')
  await button(top, '确定').tap()
  await expect(top.getByRole('region', { name: '昵称' })).toContainText('<b>柚</b>')
  await button(top, '返回').tap()
  await expect(top).toHaveAttribute('data-page', 'pages/mine/mine')
  await expect(top.getByText('<b>柚</b>')).toBeVisible()
})

test('a reloaded crop page says that its picture is not saved', async ({ page, top, open, loginAs }) => {
  await loginAs('阿柚')
  await open('/pagesMy/editProfile')
  await button(top, '修改头像').tap()
  await expect(page).toHaveURL(/avatarCropper/)
  await page.reload()
  await pickFiles(button(top, '相册'), 'public/static/icon-192.png')
  await expect(top.locator('.cropper-view-box')).toBeVisible()
  await button(top, '确定').tap()
  await dialogWith(page, '图片未保存').getByRole('button').tap()
  await expect(button(top, '修改头像')).toBeVisible()
})

test('the editor on a bad network: a retry, and a sheet that keeps its choice', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
}) => {
  const gamer = Object.assign(sandbox.world.gamers.get('20001')!, { birthday: '2000-3-5' })
  sandbox.faults.add({ path: '/gamer/getGamerBaseInfoForMyInfoPage', change: () => ({ code: 'succ' }) })
  await loginAs('阿柚')
  await open('/pagesMy/editProfile')
  await expect(button(top, '点击重试')).toBeVisible()
  sandbox.faults.clear()
  await button(top, '点击重试').tap()
  await expect(button(top, '生日')).toBeVisible()

  await page.context().setOffline(true)
  await button(top, '生日').tap()
  const sheet = dialogWith(top, '选择生日')
  await button(sheet, '4月').tap()
  await expect(sheet.locator('.van-picker-column__item--selected', { hasText: '4月' })).toBeVisible()
  await button(sheet, '确定').tap()
  await expect(page.getByText(/网络/)).toBeVisible()

  await page.context().setOffline(false)
  await button(sheet, '确定').tap()
  await expect(page.getByText('生日修改成功')).toBeVisible()
  expect(gamer.birthday).toBe('2000-4-5')
})

test('a link cannot preselect more tags than are allowed', async ({ top, open, loginAs, page }) => {
  await loginAs('阿柚')
  const [response] = await Promise.all([page.waitForResponse(/getGamerTags/), open('/pagesMy/selfTags')])
  const ids = [...(await response.text()).matchAll(/"gamerTagId":"?(\w+)/g)].map(([, id]) => id)
  await open(`/pagesMy/selfTags?tags=${ids.join()}`)
  await expect(top.getByText('已选择 5/5')).toBeVisible()
})

test('scrolling down loads the second page of fans', async ({ top, open, loginAs, sandbox }) => {
  const fans = Array.from({ length: 25 }, (_, i) => sandbox.world.register(String(13900000100 + i)))
  for (const { gamerId } of fans) sandbox.world.community.follows.add(gamerId, '20001')
  fans.at(-1)!.nickName = '最后一位'
  await loginAs('阿柚')
  await open('/pagesMy/myFans')
  await expect(async () => {
    await top
      .getByRole('article')
      .last()
      .evaluate(row => row.scrollIntoView())
    await expect(top.getByText('最后一位')).toBeVisible({ timeout: 500 })
  }).toPass()
})

test('in embedded mode my content has no back row', async ({ page, top, open, loginAs }) => {
  await page.addInitScript(() => location.host && localStorage.setItem('embedded', 'true'))
  await loginAs('阿柚')
  await open('/pagesMy/myPost')
  await expect(top.getByRole('article').first()).toBeVisible()
  await expect(top.getByText('我的内容')).toBeHidden()
})
