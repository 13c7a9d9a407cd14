/*
 * Searches for a post that a second user has just published, then for a user to follow. In
 * between, a search is held back so that its late answer meets a page that has already moved on.
 */
import { expect, test } from '../fixtures'
import { button, gate, tapTwice } from '../steps'

test('finds what somebody has just published, and takes the newest search only @iphone', async ({
  loginAs,
  open,
  page,
  top,
  sandbox,
  secondUser,
}) => {
  const other = await secondUser('阿土')
  await other.open('/pagesPost/releasePage')
  await other.top.getByRole('textbox').last().fill('找人开黑<img src=x onerror=alert(1)>')
  await button(other.top, '发布').tap()
  await expect(other.page).not.toHaveURL(/releasePage/)

  await loginAs('阿柚')
  await open('/pagesSearch/index?tabType=post')
  const field = top.getByRole('textbox')
  await field.fill('onerror')
  await field.press('Enter')
  const post = top.getByRole('article').filter({ hasText: '找人开黑<img src=x onerror=alert(1)>' })
  await expect(post.locator('em')).toHaveText('onerror')
  // The markup in the post must appear as text. An image element here would mean that it had been
  // parsed.
  await expect(post.locator('img[src=x]')).toHaveCount(0)

  // The box brings the search home back, which ends a search that still runs.
  const slow = gate()
  sandbox.faults.add({ path: '/search/globalSearch', until: slow.until })
  await top.getByRole('tab', { name: 'vez' }).tap()
  await field.tap()
  // The held answer arrives after the search home is back, and must not replace it. The old term
  // is then run again from the history, on the tab chosen last.
  slow.release()
  await expect(button(top, '删除历史')).toBeVisible()
  await button(top, 'onerror').tap()
  await expect(top).toContainText('未搜索到相关vez')

  await button(top, '取消').tap()
  await field.fill('阿土')
  await button(top, '搜索').tap()
  await tapTwice(button(top, '关注'))
  await expect(button(top, '已关注')).toBeVisible()
  await expect(page).toHaveURL(/pagesSearch/)
  await page.reload() // as a login does, which a visitor's tap on a hit asks for
  await expect(button(top, '已关注')).toBeVisible()
})
