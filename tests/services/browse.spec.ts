/*
 * Browses sellers, coupons and services as a customer would, and watches what the lists do when
 * answers come late, fail or are out of date. Gates hold a chosen response until the test releases
 * it, and faults drop or alter others, so the order of events is fixed and not left to timing.
 * Several checks then look for what must not appear, such as cards of another filter or zone.
 */
import type { Locator } from '@playwright/test'
import { expect, test } from '../fixtures'
import { atRest, button, gate } from '../steps'

/**
 * Reads how far the list itself is scrolled, since it scrolls inside its own element and not with
 * the window.
 */
const scrollTop = (top: Locator) => top.locator('.pull-area').evaluate(list => list.scrollTop)

test('from the home tab to a seller and back, then on to the standard services @iphone', async ({
  page,
  top,
  open,
}) => {
  await open('/')
  await top.getByText('陪练', { exact: true }).first().tap()
  const cards = top.locator('.gamer-card')
  await expect(cards.first()).toBeVisible()

  await button(top, '全部游戏').tap()
  await button(top, '星穹旅团').tap()
  await button(top, '只看女').tap()
  await expect(cards.getByAltText('女').first()).toBeVisible()
  await expect(cards.getByAltText('男')).toHaveCount(0)

  const card = cards.nth(1)
  await top.locator('.pull-area').evaluate(list => list.scrollTo(0, 400))
  await expect(top.locator('.filter-box')).toHaveClass(/pinned/)
  // The list has just been scrolled, so the button is waited for before it is tapped.
  await (await atRest(card.getByRole('button', { name: '播放语音' }))).tap()
  await expect(button(top, '停止')).toBeVisible()
  // Read after the tap on the voice, because Playwright may scroll a target into view before
  // tapping it. This is the position to which the page must return.
  const position = await scrollTop(top)
  expect(position).toBeGreaterThan(0)
  await card.getByRole('button', { name: '下单' }).tap()
  await expect(page).toHaveURL(/serviceC2C\/detail\?id=\d+/)
  await page.goBack()
  await expect(button(top, '只看女')).toHaveAttribute('aria-pressed', 'true')
  // The voice was playing when the page was left, and must not be playing after the return.
  await expect(button(top, '停止')).toBeHidden()
  expect(await scrollTop(top)).toBe(position)

  await button(top, '服务').tap()
  await expect(top.locator('.product-card').first()).toBeVisible()
  await expect(top.locator('.dropdown-entry').first()).toHaveText('星穹旅团')
  await button(top, '返回').tap()
  await expect(page).toHaveURL('/')
})

test('later pages belong to the newest choice', async ({ page, top, open, sandbox }) => {
  await open('/pagesTabbar/serviceC2C/index')
  await expect(top.locator('.gamer-card').first()).toBeVisible()
  const { until, release } = gate()
  const isList = (request: { url(): string }) => request.url().endsWith('/stzAvuze/list')

  // With times set to 1, just the first filtered request is held. The second tap takes the filter
  // off again, and its request is answered normally.
  sandbox.faults.add({ path: '/stzAvuze/list', until, times: 1 })
  // Waiting for the request makes sure that the held fault is used up before the next tap sends
  // another one.
  await Promise.all([page.waitForRequest(isList), button(top, '只看男').tap()])
  await expect(top.locator('.gamer-card')).toHaveCount(0)
  const [newest] = await Promise.all([page.waitForResponse(isList), button(top, '只看男').tap()])
  // The outdated answer for men arrives now. Women in the list show that it was ignored.
  release()
  await expect(top.getByAltText('女').first()).toBeVisible()

  const [second] = await Promise.all([
    page.waitForRequest(isList),
    top.locator('.pull-area').evaluate(list => list.scrollTo(0, list.scrollHeight)),
  ])
  const { requestTicks } = await newest.json()
  // The second page has to carry the requestTicks of the newest answer and no trace of the filter
  // that was taken off.
  expect(second.postDataJSON()).toEqual({ sort: 'ZHPX', price: 'BXZ', pageNum: 2, requestTicks })
})

test('a coupon is claimed once and leads to its services', async ({ page, top, open, loginAs, sandbox }) => {
  await loginAs()
  const grant = gate()
  sandbox.faults.add({ path: '/coupon/getCoupon/', until: grant.until })
  await open('/pages/coupon/receiveCoupon?couponGrantId=600017')
  // While the coupon's details are held back, there is nothing to claim yet and the button must
  // stay disabled.
  await expect(button(top, '立即领取')).toBeDisabled()
  grant.release()
  await expect(top.getByText('8.5折')).toBeVisible()

  const claim = gate()
  sandbox.faults.add({ path: '/coupon/gamerReceiveCoupon/', until: claim.until })
  let claims = 0
  page.on('request', request => (claims += Number(request.url().includes('gamerReceiveCoupon'))))
  // Both clicks fall while the first claim is still held at the gate, so the button has to refuse
  // the second by itself. The counter, which sees each request of the page, must end at 1.
  await button(top, '立即领取').dblclick()
  claim.release()
  await button(top, '去使用').tap()
  await expect(top.locator('.coupon-box')).toContainText('见面礼八五折券')
  await expect(top.locator('.product-card').first()).toContainText('券后价')
  expect(claims).toBe(1)
})

test("a zone's cached skill services show at once, but never under a filter", async ({ top, open, sandbox }) => {
  // Another zone of the first one's game.
  sandbox.faults.add({
    path: '/skillsrv/listSkillsrvZoneForSkillsrvList',
    change: reply => {
      const { data } = reply as { data: { zoneId: string }[] }
      // The added zone copies the first one and differs in id and name, so the two share a game.
      return { code: 'succ', data: [...data, { ...data[0], zoneId: '499', zoneName: '新手专区' }] }
    },
  })
  await open('/pagesService/serve/serves?gameId=unknown')
  const cards = top.locator('.skill-card')
  const first = await cards.first().innerText()
  await top.getByRole('tab').nth(1).tap()
  await expect(cards.first()).not.toHaveText(first, { useInnerText: true })

  // Adding a fault returns the function that removes it, which is called further down to bring the
  // list back.
  const offline = sandbox.faults.add({ path: '/skillsrv/pageSkillsrvForAppHome', drop: true })
  await top.getByRole('tab', { name: '新手专区' }).tap()
  // Nothing has been loaded for this zone. Cards here would be those of another zone, even though
  // the game is the same.
  await expect(cards).toHaveCount(0)
  await top.getByRole('tab').first().tap()
  await expect(cards.first()).toHaveText(first, { useInnerText: true })
  // The first zone's cards were stored without this sorting, so they must not stand in for the
  // failed request.
  await button(top, '销量').tap()
  await expect(button(top, '点击重试')).toBeVisible()
  await expect(cards).toHaveCount(0)
  offline()
  await button(top, '点击重试').tap()
  await expect(cards.first()).toBeVisible()
})

test('a product that was taken down meanwhile leaves the list without a reload', async ({ top, open, sandbox }) => {
  await open('/pagesTabbar/service/service')
  const product = sandbox.world.catalogue.products.get('4101')!
  const card = top.locator('.product-card', { hasText: product.name })
  await expect(card).toBeVisible()

  product.isTakenDown = true
  // The list can't be fetched again from here on, so the card can disappear only if the page
  // removes it on its own.
  sandbox.faults.add({ path: '/pagedQuerySrvProduct', drop: true })
  await card.tap()
  // The two checks must stay in this order: the detail page opens first, then leads back to the
  // list.
  await expect(top).toHaveAttribute('data-page', 'pagesService/serve/stdsrvDetail')
  await expect(top).toHaveAttribute('data-page', 'pagesTabbar/service/service')
  await expect(top.locator('.product-card').first()).toBeVisible()
  await expect(card).toHaveCount(0)
})
