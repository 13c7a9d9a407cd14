import type { Locator } from '@playwright/test'
import { expect, test } from './fixtures'
import { tapTwice } from './steps'

test.use({ build: process.env.BUILT_GALLERY })

/** A long press. */
async function hold(target: Locator, until: () => Promise<void>) {
  const page = target.page()
  const { x, y, width, height } = (await target.boundingBox())!
  const finger = await page.context().newCDPSession(page)
  await finger.send('Input.dispatchTouchEvent', {
    type: 'touchStart',
    touchPoints: [{ x: x + width / 2, y: y + height / 2 }],
  })
  await until()
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
}

test('a long press on the game tab is no tap, a short one is', async ({ page, open }) => {
  await open('/dev?show=vkTabbar')
  await page.getByRole('button', { name: 'game', exact: true }).tap()
  const game = page.locator('.tabbar').getByRole('button', { name: '专区' })
  const events = page.getByRole('heading', { name: '事件' }).locator('..').locator('p')
  await hold(game, () => expect(events).toHaveText('checkGame longtap'))
  await game.tap()
  await expect(events).toHaveText('checkGame longtap · closeFristCheckBox · checkTabbar game')
})

test('two cards share one sheet, each with its own items, and back closes it', async ({ page, open }) => {
  await open('/dev?show=vkShare')
  const items = page.locator('.share-row:visible button')
  await page.getByRole('button', { name: '甲(我的)' }).tap()
  await expect(items).toHaveText(['微信好友', '朋友圈', '编辑', '删除', '复制链接'])
  await page.goBack()
  await expect(items).toHaveCount(0)
  await page.getByRole('button', { name: '乙' }).tap()
  await expect(items).toHaveText(['微信好友', '朋友圈', '举报', '拉黑', '复制链接'])
})

test('of a double tap only the first counts, on what closes by it and on the mask of what opens', async ({
  page,
  open,
}) => {
  await open('/dev?show=vkShare')
  await page.getByRole('button', { name: '甲(我的)' }).tap()
  await tapTwice(page.locator('.share-row:visible').getByRole('button', { name: '删除' }))
  await page.waitForTimeout(400)
  await expect(page.getByText('删除后无法恢复')).toBeVisible()

  await open('/dev?show=widgets')
  await page.getByRole('button', { name: '完整' }).tap()
  await tapTwice(page.getByRole('button', { name: '退出' }))
  await expect(page.locator('.case').filter({ has: page.getByRole('heading', { name: '事件' }) })).toHaveText(
    '事件confirm',
  )
})

test('server HTML stays inside its container, whatever its styles', async ({ page, open }) => {
  await open('/dev?show=widgets')
  const text = (await page.locator('.rich').boundingBox())!
  const straying = (await page.getByText('留在原位').boundingBox())!
  expect(straying.y).toBeGreaterThanOrEqual(text.y)
})
