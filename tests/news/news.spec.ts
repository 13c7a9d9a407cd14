import { expect, test } from '../fixtures'
import { button, dialogWith, tapTwice } from '../steps'

test('a news item is found after a failure, read, counted and left through its link', async ({
  page,
  open,
  top,
  sandbox,
}) => {
  const news = sandbox.world.daynews.find(({ gameId, category }) => gameId === '1003' && category === 'update')!
  const views = news.browseNum
  news.content += '<img src="x" onerror="document.title = `hacked`"><script>document.title = `hacked`</script>'

  const recover = sandbox.faults.add({ path: '/game/getGames', drop: true })
  await open('/pagesNews/dailyEnjoy?gameId=1003')
  await expect(button(top, '重新加载')).toBeVisible()
  recover()
  await button(top, '重新加载').tap()
  await expect(top.getByRole('tab', { name: '极速弯道' })).toHaveAttribute('aria-selected', 'true')
  await expect(button(top, '更新')).toHaveAttribute('aria-pressed', 'true')

  const row = top.locator('.new-item', { hasText: news.title })
  await tapTwice(row)
  await expect(top.getByRole('heading', { name: news.title })).toBeVisible()
  await expect(top.getByText('更新内容')).toBeVisible()
  await expect(page).not.toHaveTitle('hacked')
  await top.getByRole('link', { name: '#新手求助' }).tap()
  await expect(top).toHaveAttribute('data-page', 'pagesPost/topicDetail')
  await page.goBack()
  await page.goBack()
  await expect(row).toContainText(String(views + 1))

  await button(top, '公告').tap()
  await expect(top.locator('.new-item').first()).toContainText('维护公告')
  await top.getByRole('tab', { name: '全部' }).tap()
  await expect(top.locator('.new-item').nth(7)).toBeAttached()
  await expect(button(top, '公告')).toBeHidden()
})

test('joining and leaving circles shows in the home feed', async ({ page, open, top, loginAs, sandbox }) => {
  await loginAs('三分甜')
  await open('/')
  await top.getByRole('tab', { name: '圈子' }).tap()
  await button(top, '去发现圈子').tap()
  await tapTwice(button(top, '关注星穹旅团'))
  await button(top, '关注破晓先锋').tap()
  await expect(button(top, '取消关注破晓先锋')).toBeVisible()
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

test('the weekly guide opens for card holders only', async ({ open, top, loginAs, sandbox }) => {
  await loginAs('陈皮') // the card has expired
  await open('/')
  await open('/pagesNews/newsOfWeekContent?weeklyId=1')
  await button(dialogWith(top, '无法查看'), '我知道了').tap()
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')

  sandbox.world.accounts.get('20009')!.isClubCardExpired = false
  await open('/pagesNews/newsOfWeek')
  await button(top, /喵星厨房/)
    .first()
    .tap()
  await expect(top.getByText('来源：软糖软件')).toBeVisible()
})
