import type { Page } from '@playwright/test'
import type { PostPageQuery } from '../../src/api/post'
import { expect, test } from '../fixtures'

/** Records the post list's first-page queries from now on, without the common fields. */
function queries(page: Page, scene: PostPageQuery['scene']) {
  const requested: PostPageQuery[] = []
  page.on('request', request => {
    if (!request.url().endsWith('/post/pageQueryPosts')) return
    const { pageNum, pageSize: _, scene: of, ...filters } = request.postDataJSON() as PostPageQuery
    if (of === scene && pageNum === 1) requested.push(filters as PostPageQuery)
  })
  return requested
}

test('the bar filters questions at once, the sheet on confirmation', async ({ page, open }) => {
  const requested = queries(page, 'homeWenda')
  await open('/')
  await page.getByRole('tab', { name: '问答' }).tap()
  const bar = page.locator('.dropdown-entry')
  const card = page.locator('.post-item:visible')
  await expect(card.first()).toBeVisible()
  await expect(bar).toHaveText(['排序', '解决状态', '游戏'])

  await bar.nth(1).tap()
  await page.getByRole('button', { name: '已解决', exact: true }).tap()
  await expect(bar).toHaveText(['排序', '已解决', '游戏'])
  await expect(card.first().locator('.post-status')).toHaveText('已解决')

  const sheet = page.locator('.qa-sheet')
  await page.getByRole('button', { name: '筛选' }).tap()
  await sheet.getByRole('button', { name: '最热' }).tap()
  await page.getByRole('button', { name: '关闭' }).tap()
  await expect(sheet).toBeHidden()
  await page.getByRole('button', { name: '筛选' }).tap()
  await expect(sheet.locator('[aria-pressed=true]')).toHaveText(['默认', '已解决', '全部'])
  await page.getByRole('button', { name: '重置' }).tap()
  await sheet.getByRole('button', { name: '最新' }).tap()
  await sheet.getByRole('button', { name: '星穹旅团' }).tap()
  await page.getByRole('button', { name: '确定' }).tap()
  await expect(bar).toHaveText(['最新', '解决状态', '星穹旅团'])
  await expect(card.first().locator('.post-game')).toHaveText('星穹旅团')
  expect(requested).toEqual([{}, { wendaStatus: 'resolved' }, { orderBy: 'new', gameId: '1001' }])
})

test('on a slow network the circle chosen last is shown; offline offers a retry', async ({
  page,
  open,
  loginAs,
  sandbox,
}) => {
  await loginAs()
  const requested = queries(page, 'homeCircleV2')
  await open('/')
  await page.getByRole('tab', { name: '圈子' }).tap()
  const circle = page.locator('.commu-top button')
  const card = page.locator('.waterfall-item:visible')
  await expect(circle).toHaveText(['发现圈子', '全部', '星穹旅团', '破晓先锋'])
  await expect(card.first()).toBeVisible()

  const slow = sandbox.faults.add({ path: '/post/pageQueryPosts', delay: 400 })
  for (const index of [2, 3, 2, 3]) await circle.nth(index).tap()
  await expect(card.first()).toBeVisible()
  const shown = await card.evaluateAll(cards => cards.map(one => (one as HTMLElement).dataset.postId))
  const gameOf = new Map(sandbox.world.community.posts.map(post => [post.postId, post.gameId]))
  expect(new Set(shown.map(id => gameOf.get(id!)))).toEqual(new Set(['1006']))
  expect(requested.map(({ gameId }) => gameId)).toEqual(['', '1001', '1006', '1001', '1006'])

  slow()
  const goOnline = sandbox.faults.add({ path: '/post/pageQueryPosts', drop: true })
  await circle.nth(1).tap()
  await expect(page.getByText('网络异常！')).toBeVisible()
  goOnline()
  await page.getByRole('button', { name: '点击重试' }).tap()
  await expect(card.first()).toBeVisible()
})

test.describe('without circles', () => {
  for (const { who, invitation, leads } of [
    { who: '三分甜', invitation: '去发现圈子', leads: '/pagesHome/discoverCommu' },
    { who: undefined, invitation: '去登录', leads: '/pagesPassport/index' },
  ]) {
    test(`${who ?? 'a visitor'} gets a call to action`, async ({ page, open, loginAs }) => {
      if (who) await loginAs(who)
      await open('/')
      await page.getByRole('tab', { name: '圈子' }).tap()
      await page.getByRole('button', { name: invitation }).tap()
      await expect(page).toHaveURL(url => url.pathname === leads)
    })
  }
})
