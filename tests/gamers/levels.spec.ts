import { expect, test } from '../fixtures'
import { button, dialogWith, tapTwice } from '../steps'

test('from the leaderboards to the own levels: wear one, then read its table and growth record', async ({
  page,
  top,
  open,
  loginAs,
}) => {
  await loginAs('阿柚')
  await open('/pagesGamer/gamers')
  await top.locator('.rank-gamer').last().scrollIntoViewIfNeeded()
  await top.getByRole('tab', { name: '经验' }).tap()
  await expect(top.getByAltText('第1名')).toBeInViewport()
  await expect(top.locator('.top-rank').first()).toContainText('经验')

  await top.getByRole('tab', { name: '发现vez' }).tap()
  const cards = top.locator('.gamer-item')
  await expect(cards.getByAltText('男').first()).toBeVisible()
  await button(top, '筛选').tap()
  const sheet = dialogWith(top, '筛选服务')
  await button(sheet, '女').tap()
  await button(sheet, '确定').tap()
  await expect(cards.getByAltText('男')).toHaveCount(0)
  await expect(cards.first()).toBeVisible()
  await button(top, '清除女').tap()
  await expect(cards.getByAltText('男').first()).toBeVisible()
  await cards.nth(19).scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(39)

  await button(top, '横幅1').tap()
  await expect(top.getByText('推荐点亮')).toBeVisible()
  await button(top, '等级管理').tap()
  await tapTwice(button(top, '佩带').first())
  await expect(top.getByText('已佩带等级（3/3）')).toBeVisible()
  await button(top, '佩带').tap()
  await expect(page.getByText('最多可佩带3个等级~')).toBeVisible()
  await button(top, '取下星穹旅团').tap()
  await expect(top.locator('.worn-level')).toHaveText([/山海行纪/, /极速弯道/])

  await page.goBack()
  await button(top, /^星穹旅团/).tap()
  await expect(top.getByText('经验值 2860 / 3500')).toBeVisible()
  await button(top, '成长记录').tap()
  // A second page may already follow the first.
  await expect(top.getByRole('listitem').nth(19)).toBeAttached()
  await button(top, '做任务，赚经验').tap()
  await expect(page).toHaveURL('/pagesTask/index?gameId=1001&type=JYZ')
})

test('a visitor whose load failed retries, and is asked to log in for the own levels', async ({
  page,
  top,
  open,
  sandbox,
}) => {
  await open('/pagesGamer/gamers')
  await expect(top.getByRole('tab', { name: '经验' })).toBeVisible()
  const mend = sandbox.faults.add({ path: /getRankingLists|getGamerExcellents/, status: 500 })
  await page.reload()
  await expect(button(top, '刷新失败，点击重试')).toBeVisible()
  await expect(top.locator('.top-rank')).toHaveCount(3)
  await expect(top.locator('.van-swipe')).toHaveCount(0)
  mend()
  await button(top, '刷新失败，点击重试').tap()
  await expect(top.getByRole('tab', { name: '经验' })).toBeVisible()

  await button(top, '横幅1').tap()
  await button(top, '去登录').tap()
  await expect(page).toHaveURL(/returnUrl=%2FpagesGamer%2FgamerLevel$/)
})
