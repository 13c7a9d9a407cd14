import type { Locator } from '@playwright/test'
import { expect, test } from '../fixtures'
import { button, dialogWith, gate } from '../steps'

const column = (top: Locator, name: string) => top.getByRole('tab', { name })
const pick = (top: Locator, name: string) => top.locator('.switcher-row').filter({ hasText: name }).tap()

test('a visitor chooses a first game, then runs through all of them on a slow line', async ({ open, top, sandbox }) => {
  await open('/pages/index/index')
  await button(top, '选择游戏').tap()
  await pick(top, '星穹旅团')
  await expect(top.getByText('点击这里可以切换游戏哦~')).toBeVisible()
  await button(top, '长按这里也可以切换游戏哦~').tap()
  await expect(button(top, /制作人来信：星穹旅团/)).toBeVisible()
  await column(top, '工具').tap()
  await expect(top.getByText('《星穹旅团》常用工具')).toBeVisible()

  const slow = gate()
  sandbox.faults.add({ path: '/game/getGameInfoOfLibraryV2', until: slow.until })
  for (const { name } of [...sandbox.world.games.values()].slice(1)) {
    await button(top, /^切换游戏/).tap()
    await pick(top, name)
  }
  slow.release()
  await expect(top.getByRole('heading', { name: '零号机甲' })).toBeVisible()
  await expect(column(top, '首页')).toHaveAttribute('aria-selected', 'true')
  await expect(top.locator('.index-game')).not.toContainText('星穹旅团')
  await column(top, '工具').tap()
  await expect(top.getByText('没有数据哦~')).toBeVisible()
})

test('the tab keeps its column and its place across other tabs @iphone', async ({ open, top, page, loginAs }) => {
  await loginAs('阿柚')
  await open('/pages/index/index')
  await button(top.locator('.game-top'), '关注').tap()
  await expect(button(top.locator('.game-top'), '取消关注')).toBeVisible()
  await button(top, '...全文').tap()
  await button(dialogWith(top, '游戏简介'), '关闭').tap()

  await button(top, '实机视频1').tap()
  await expect.poll(() => page.evaluate(() => document.fullscreenElement?.tagName)).toBe('VIDEO')
  await page.evaluate(() => document.exitFullscreen())
  await expect(top.locator('video')).toHaveCount(0)

  async function leaveAndReturn() {
    await button(top.locator('.tabbar'), '我的').tap()
    await expect(top.locator('.index-game')).toHaveCount(0)
    await button(top.locator('.tabbar'), '星穹旅团').tap()
    await expect(top.locator('.index-game')).toBeVisible()
  }
  const title = top.getByRole('heading', { name: '热门动态' })
  await expect(top.getByRole('heading', { name: '玩家点评' })).toBeAttached()
  await title.evaluate(element => element.scrollIntoView())
  const place = await title.boundingBox()
  const refreshed = page.waitForResponse(/pageQueryPosts/)
  await leaveAndReturn()
  await refreshed
  expect(await title.boundingBox()).toEqual(place)
  // Blocks off screen are held back for the first frame only.
  await expect(top.getByRole('heading', { name: '推荐好物' })).toBeVisible()

  await button(top, '更多热门攻略').tap()
  await leaveAndReturn()
  await expect(column(top, '攻略')).toHaveAttribute('aria-selected', 'true')
})

test('a link chooses its game, and a reload keeps the one chosen after it', async ({ open, top, page }) => {
  await open('/pages/index/index?gameId=1001')
  await button(top, '切换游戏：星穹旅团').tap()
  await pick(top, '零号机甲')
  await expect(page).toHaveURL('/pages/index/index')
  await page.reload()
  await expect(top.getByRole('heading', { name: '零号机甲' })).toBeVisible()
})
