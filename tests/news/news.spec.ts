import { expect, test } from '../fixtures'
import { button, dialogWith, tapTwice } from '../steps'

test('a news item is found after a failure, read, counted and left through its link @iphone', async ({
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
  await expect(button(top, '点击重试')).toBeVisible()
  recover()
  await button(top, '点击重试').tap()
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
