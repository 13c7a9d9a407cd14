import { expect, test } from '../fixtures'
import { gate } from '../steps'

test('after an offline start, retrying the posts also loads the other blocks', async ({ page, open, sandbox }) => {
  const goOnline = sandbox.faults.add({ path: /^\/(post|game|banner|quickLink|topic)\//, drop: true })
  await open('/')
  const retry = page.getByRole('button', { name: '点击重试' })
  await expect(retry).toBeVisible()
  goOnline()
  await retry.tap()
  await expect(page.locator('.waterfall-item').first()).toBeVisible()
  await expect(page.getByRole('tab', { name: '星穹旅团' })).toBeAttached()
  await expect(page.locator('.scene-bar')).toContainText('上海')
  await expect(page.locator('.top-banner img')).toHaveCount(3)
  await expect(page.locator('.hot-topics li')).toHaveCount(10)
})

test('a session that expires on the follow tab opens the login, with the default feed behind it', async ({
  page,
  top,
  open,
  loginAs,
  sandbox,
}) => {
  await loginAs()
  await open('/')
  const scene = page.locator('.scene-bar .active')
  await page.getByRole('button', { name: '关注', exact: true }).tap()
  await expect(scene).toHaveText('关注')
  await expect(page.locator('.waterfall-item').first()).toBeVisible()
  sandbox.faults.add({ path: '/post/pageQueryPosts', body: { code: 'invalidticket', message: '登录已过期' }, times: 1 })
  await page.getByRole('button', { name: '双列' }).tap()
  await expect(top).toHaveAttribute('data-page', 'pagesPassport/index')
  await page.goBack()
  await expect(scene).toHaveText('全部')
  await expect(page.locator('.post-item').first()).toBeVisible()
})

test('posts show skeletons while their card component loads', async ({ page, open }) => {
  const { until, release } = gate()
  await page.route(/\/PostItem-[^/]*\.js/, async route => {
    await until
    await route.continue()
  })
  await open('/')
  await expect(page.locator('.waterfall-item').first()).toBeVisible()
  await page.getByRole('button', { name: '双列' }).tap()
  await expect(page.locator('.scene-row .post-ske').first()).toBeVisible()
  release()
  await expect(page.locator('.post-item').first()).toBeVisible()
  await expect(page.locator('.post-ske')).toHaveCount(0)
})

test('a refresh leaves the cards on the screen', async ({ page, open }) => {
  await open('/')
  await expect(page.locator('.waterfall-item').first()).toBeVisible()
  const fewestInView = page.evaluate(async () => {
    const end = performance.now() + 1000
    let least = Infinity
    while (performance.now() < end) {
      await new Promise(requestAnimationFrame)
      const cards = [...document.querySelectorAll('.waterfall-item')]
      least = Math.min(least, cards.filter(card => card.getBoundingClientRect().top < innerHeight).length)
    }
    return least
  })
  await Promise.all([page.waitForResponse(/pageQueryPosts/), page.getByAltText('Veltorix').tap()])
  expect(await fewestInView).toBeGreaterThan(1)
})
