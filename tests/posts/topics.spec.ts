import type { Locator, Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { atRest, button, gate } from '../steps'

/** The body of the request for the first page that a tap causes. */
async function queryAfterTap(page: Page, target: Locator): Promise<unknown> {
  const request = page.waitForRequest(one => one.url().endsWith('/pageQueryPosts') && one.postDataJSON().pageNum === 1)
  await target.tap()
  return (await request).postDataJSON()
}

test('from the search to a topic, its two orders and its two layouts', async ({ page, top, open, sandbox }) => {
  await open('/pagesPost/topicSearch')
  const field = top.getByLabel('话题搜索')
  const results = top.locator('.topic-result')

  const { until, release } = gate()
  sandbox.faults.add({ path: '/topic/searchTopics', times: 1, until })
  await field.fill('截图')
  await expect.poll(() => sandbox.faults.list()).toEqual([])
  await field.fill('开黑')
  await expect(results).toHaveText([/周末开黑/])
  release()
  await field.clear()
  await expect(button(top, '搜索')).toBeVisible()
  await expect(results).toHaveText([/周末开黑/])

  await field.fill('没有这个')
  await expect(top.getByText('没有找到相关话题')).toBeVisible()
  await field.fill('周末')
  await expect(results).toHaveCount(1)
  await button(top, '取消').tap()
  await expect(results).toHaveCount(0)
  await expect(field).toHaveValue('')

  await field.fill('周末')
  await results.tap()
  await expect(top.getByRole('heading', { name: '#周末开黑', level: 2 })).toBeVisible()
  await expect(top.getByText('没有更多')).toBeAttached()
  const query = { topic: '周末开黑', orderBy: 'hot', pageNum: 1, pageSize: 10 }
  const hottest = top.getByRole('tab', { name: '最热' })
  expect(await queryAfterTap(page, hottest)).toEqual({ ...query, scene: 'topicDoubleRow' })
  expect(await queryAfterTap(page, button(top, '双列'))).toEqual({ ...query, scene: '' })
  await expect(top.locator('.post-cell').first()).toBeVisible()
  await (await atRest(top.locator('.identity-type').first())).tap()
  await expect(top.getByText('社区认证的攻略作者')).toBeVisible()
  await page.goBack()

  await button(top, '发布').tap()
  await expect(page).toHaveURL(/pagesPassport.*returnUrl=.*topicDetail/)
})

test('an unknown topic gives way to the search; a failed one offers a retry', async ({ page, top, open, sandbox }) => {
  await open('/pagesPost/topicDetail?topic=a%26b')
  await expect(page).toHaveURL(/\/pagesSearch\/index\?search=a%26b$/)

  sandbox.faults.add({ path: '/topic/getTopicDetail', times: 1, body: { code: 'busy', message: '稍后再试' } })
  await open('/pagesPost/topicDetail?topic=周末开黑')
  await top.getByRole('button', { name: '点击重试' }).tap()
  await expect(top.getByText('次浏览')).toBeVisible()
})

test('the filters of the gamer square add up, and each can be taken back', async ({ page, top, open }) => {
  await open('/pagesPost/gamerPostPage')
  const chips = top.locator('.filter-chip')
  await expect(chips).toHaveCount(3)
  const city = await chips.last().innerText()
  const games = top.locator('.game-grid button')
  let query = { scene: 'srvQvpPost', pageNum: 1, pageSize: 10, sex: '', city: '', gameId: null, isHaveMedia: true }
  async function expectChange(target: Locator, change: object) {
    query = { ...query, ...change }
    expect(await queryAfterTap(page, target)).toEqual(query)
  }

  await expectChange(button(top, '女生'), { sex: 'F' })
  await expectChange(button(top, city), { city })
  await top.locator('.square-game').tap()
  await expectChange(games.nth(1), { gameId: expect.stringMatching(/^\d+$/) })
  await expectChange(button(top, '双列'), { isHaveMedia: null })
  await expectChange(button(top, '男生'), { sex: 'M' })
  await expectChange(button(top, '男生'), { sex: '' })
  await expectChange(button(top, city), { city: '' })
  await top.locator('.square-game').tap()
  await expectChange(games.first(), { gameId: null })

  const badgeText = top.getByText('社区认证的攻略作者')
  await (await atRest(top.locator('.identity-type').first())).tap()
  await expect(badgeText).toBeVisible()
  await page.goBack()
  await expect(badgeText).toBeHidden()

  const comments = top.getByRole('button', { name: '分享' }).first().locator('+ button')
  await comments.tap()
  await expect(page).toHaveURL(/postDetail\?postId=\d+$/)
})

test('what is published from a topic stands first in it', async ({ page, top, open, loginAs }) => {
  await loginAs()
  await open('/pagesPost/topicDetail?topic=周末开黑')
  await top.getByRole('tab', { name: '最热' }).tap()
  await button(top, '发布').tap()
  await button(top, '发布动态').tap()
  await top.getByLabel('正文').fill('#周末开黑 今晚八点')
  await button(top, '发布').tap()
  await expect(page).toHaveURL(/topicDetail/)
  await expect(top.getByRole('article').first()).toContainText('今晚八点')

  // A topic further down keeps the order in which it is read.
  await top.getByRole('tab', { name: '最热' }).tap()
  await top
    .getByRole('article')
    .filter({ hasText: '今晚八点' })
    .getByRole('button', { name: '今晚八点' })
    .press('Enter')
  await top.getByRole('link', { name: '#周末开黑' }).tap()
  await button(top, '发布').tap()
  await button(top, '发布动态').tap()
  await top.getByLabel('正文').fill('#周末开黑 明晚九点')
  await button(top, '发布').tap()
  await expect(top.getByRole('article').first()).toContainText('明晚九点')
  await page.goBack()
  await page.goBack()
  await expect(top.getByRole('tab', { name: '最热' })).toHaveAttribute('aria-selected', 'true')
})
