import { expect, test } from '../fixtures'
import { pullDown } from '../steps'

const refused = { code: 'error', message: '稍后再试' }

test('topics are shown as fresh when only the banners fail, and a pull loads those', async ({
  page,
  open,
  sandbox,
  expectProblem,
}) => {
  const fault = sandbox.faults.add({ path: '/banner/getBanners', body: refused })
  await open('/pagesHome/topicPage')
  await expect(page.locator('.topic-view-row').first()).toBeVisible()
  await expect(page.locator('.swiper-card')).toBeHidden()
  fault()
  await expect(page.getByRole('button', { name: '刷新失败' })).toBeHidden()
  await pullDown(page)
  await expect(page.locator('.swiper-card')).toBeVisible()
  await expectProblem(/reported http error.*getBanners/)
})

test('without hot topics there is no empty state', async ({ page, open, sandbox }) => {
  sandbox.faults.add({ path: '/topic/listQueryHotTopicForHome', body: { code: 'succ', data: [] } })
  await open('/pagesHome/topicPage')
  await expect(page.locator('.recommend-topics')).toBeVisible()
  await expect(page.locator('.empty-view')).toBeHidden()
})

test.describe('with a mouse', () => {
  test.use({ hasTouch: false })

  test('topics can be swiped, and only a click opens them', async ({ page, open }) => {
    const mouse = page.waitForResponse(/\/mouse-[^/]*\.js$/)
    await open('/pagesHome/topicPage')
    await mouse
    await page.evaluate(() => new Promise(rest => requestIdleCallback(rest)))
    const topics = page.locator('.recommend-topics .van-swipe')
    const { x, y, width } = (await topics.boundingBox())!
    await page.mouse.move(x + width * 0.9, y + 40)
    await page.mouse.down()
    await page.mouse.move(x + width * 0.2, y + 45, { steps: 5 })
    await page.mouse.up()
    await expect(page.locator('.topic-dots i').nth(1)).toHaveClass('on')
    await expect(page).toHaveURL(/topicPage$/)
    await page.locator('.topic-view-row').first().click()
    await expect(page).toHaveURL(/topicDetail/)
  })
})
