import { expect, test } from '../fixtures'
import { button, tapTwice } from '../steps'

test('joining and leaving circles shows in the home feed', async ({ page, open, top, loginAs, sandbox }) => {
  await loginAs('三分甜')
  await open('/')
  await top.getByRole('tab', { name: '圈子' }).tap()
  await button(top, '去发现圈子').tap()
  await tapTwice(button(top, '关注星穹旅团'))
  await button(top, '关注破晓先锋').tap()
  await expect(button(top, '关注破晓先锋')).toBeHidden()
  await page.goBack()
  const circles = top.locator('.commu-top button')
  await expect(circles).toHaveText(['发现圈子', '全部', '星穹旅团', '破晓先锋'])

  await circles.first().tap()
  await top.getByRole('tab', { name: '我的圈子' }).tap()
  const mine = top.locator('.game-cell:visible').filter({ hasText: '取消关注' })
  const recover = sandbox.faults.add({ path: '/circle/unfollow/', drop: true })
  await expect(top.getByRole('tab', { name: '我的圈子' })).toHaveAttribute('aria-selected', 'true')
  const leave = mine.filter({ hasText: '星穹旅团' }).first().getByRole('button')
  await leave.tap()
  await expect(page.getByText('网络异常！')).toBeVisible()
  recover()
  await tapTwice(leave)
  await expect(page.getByText('取消关注成功')).toBeVisible()
  await page.goBack()
  await expect(circles).toHaveText(['发现圈子', '破晓先锋'])
})
