import type { Locator, Page } from '@playwright/test'
import { expect, test } from '../fixtures'
import { button, gate, pickFiles } from '../steps'

const first = (page: Page) => page.locator('.waterfall-item, .post-item').first()
const list = (page: Page) => page.locator('.scene-list')
const ids = (cards: Locator) => cards.evaluateAll(all => all.map(one => (one as HTMLElement).dataset.postId))

/** Scrolls like a reader, so that more posts come. */
async function read(page: Page, screens: number) {
  for (let i = 0; i < screens; i++) {
    await list(page).evaluate(one => one.scrollBy(0, one.clientHeight))
    await expect
      .poll(() => list(page).evaluate(one => one.scrollHeight - one.scrollTop - one.clientHeight))
      .toBeGreaterThan(200)
    await expect.poll(() => readCard(page)).toBeDefined()
  }
}

/** The post that is read: the highest one that begins below the sticky bar, and where. */
const readCard = (page: Page) =>
  list(page).evaluate(one => {
    const { top } = one.getBoundingClientRect()
    const covered = one.querySelector<HTMLElement>('.scene-bar')!.offsetHeight
    return [...one.querySelectorAll<HTMLElement>('[data-post-id]')]
      .filter(card => !card.querySelector('.is-ad') && card.checkVisibility({ visibilityProperty: true }))
      .map(card => ({ id: card.dataset.postId, top: Math.round(card.getBoundingClientRect().top - top) }))
      .filter(card => card.top > covered + 8)
      .sort((a, b) => a.top - b.top)[0]
  })

/** Waits until the rows in view have been measured and move no more. */
async function rested(page: Page) {
  let last: unknown
  await expect(async () => {
    const before = last
    last = await readCard(page)
    expect(last).toEqual(before)
  }).toPass({ intervals: [200] })
}

test('nothing jumps while the first screen fills', async ({ page, open, sandbox }) => {
  await page.addInitScript(() => {
    const shifts: number[] = []
    Object.assign(window, { shifts })
    new PerformanceObserver(entries => {
      for (const entry of entries.getEntries()) shifts.push((entry as unknown as { value: number }).value)
    }).observe({ type: 'layout-shift', buffered: true })
  })
  sandbox.faults.add({ path: /^\/(banner|quickLink|topic)\//, delay: 600 })
  await open('/')
  await expect(first(page)).toBeVisible()
  await expect(page.locator('.game-banner img').first()).toBeVisible()
  await expect(page.locator('.hot-topics li')).toHaveCount(10)
  const shifts = await page.evaluate(() => (window as unknown as { shifts: number[] }).shifts)
  expect(shifts.reduce((sum, one) => sum + one, 0)).toBeLessThan(0.01)
})

test('on a slow network the newest scene and layout are shown', async ({ page, open, sandbox }) => {
  await open('/')
  await expect(page.locator('.waterfall-item').nth(3)).toBeAttached()
  const all = await ids(page.locator('.waterfall-item'))
  const choose = (name: string) => page.locator('.scene-bar').getByRole('button', { name }).tap()
  sandbox.faults.add({ path: '/post/pageQueryPosts', delay: 800, times: 3 })
  for (const name of ['精华', '上海', '双列']) await choose(name)
  await choose('全部')
  await expect(page.locator('.post-item').first()).toBeVisible()
  sandbox.faults.add({ path: '/post/pageQueryPosts', delay: 800, times: 1 })
  await choose('精华')
  await choose('单列')
  await choose('全部')
  await expect(first(page)).toBeVisible()
  await page.waitForTimeout(1000)
  expect((await ids(page.locator('.waterfall-item'))).slice(0, 4)).toEqual(all.slice(0, 4))
})

for (const columns of ['双列', '单列']) {
  test(`${columns}: the feed keeps its position after opening a post @iphone`, async ({ page, top, open }) => {
    await open('/')
    await expect(first(page)).toBeVisible()
    if (columns === '单列') await page.getByRole('button', { name: '双列' }).tap()
    await read(page, 8)
    await rested(page)
    const before = await readCard(page)
    // A locator's tap may scroll first, which moves the card, even under the sticky bar.
    const { x, y } = (await page.locator(`[data-post-id="${before!.id}"]`).boundingBox())!
    await page.touchscreen.tap(x + 100, y + 4)
    await expect(top).toHaveAttribute('data-page', 'pagesPost/postDetail')
    await page.goBack()
    await expect(top).toHaveAttribute('data-page', 'pages/post/post')
    expect(await readCard(page)).toEqual(before)
    await page.getByRole('tab', { name: '榜单' }).tap()
    await page.getByRole('tab', { name: '推荐' }).tap()
    expect(await readCard(page)).toEqual(before)
  })
}

test('the home tab leads to the top, and from there to new posts', async ({ page, open }) => {
  await open('/')
  await expect(first(page)).toBeVisible()
  await read(page, 12)
  await page.getByRole('tab', { name: '问答' }).tap()
  const home = page.getByRole('button', { name: '首页' })
  await home.tap()
  await expect.poll(() => list(page).evaluate(one => one.scrollTop)).toBe(0)
  await expect(page.getByRole('tab', { name: '推荐' })).toHaveAttribute('aria-selected', 'true')
  const requested = page.waitForRequest(
    request =>
      request.url().endsWith('/post/pageQueryPosts') && (request.postDataJSON() as { pageNum: number }).pageNum === 1,
  )
  await home.tap()
  await requested
})

test('what is published from further down moves no card there, and stands first at the top', async ({
  page,
  top,
  open,
  loginAs,
}) => {
  await loginAs()
  await open('/')
  await expect(first(page)).toBeVisible()
  await read(page, 8)
  await rested(page)
  const before = await readCard(page)
  const asked: unknown[] = []
  page.on('request', request => request.url().endsWith('/post/pageQueryPosts') && asked.push(request.postDataJSON()))
  await button(top, '发布').tap()
  await button(top, '发布动态').tap()
  await top.getByLabel('正文').fill('今晚谁在')
  await pickFiles(button(top, '图片'), 'public/static/icon-192.png')
  await expect(button(top, '添加图片')).toBeVisible()
  await button(top, '发布').tap()
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')
  expect(await readCard(page)).toEqual(before)
  expect(asked).toEqual([])
  await button(top, '首页').tap()
  await expect(top.getByRole('article').filter({ hasText: '今晚谁在' })).toBeVisible()
  expect(asked).toHaveLength(1)
})

test('cards have even gaps, also after one has grown, and with enlarged texts', async ({
  page,
  open,
  loginAs,
  sandbox,
}) => {
  await loginAs()
  await open('/')
  await expect(first(page)).toBeVisible()
  await read(page, 3)
  const boxes = () =>
    page.locator('.waterfall-item').evaluateAll(cards =>
      cards.map(card => {
        const { left, top, bottom } = card.getBoundingClientRect()
        return { id: (card as HTMLElement).dataset.postId!, left, top, bottom }
      }),
    )
  const expectEvenGaps = async () => {
    const cards = (await boxes()).sort((a, b) => a.left - b.left || a.top - b.top)
    const gaps = cards.slice(1).flatMap((card, i) => (card.left === cards[i]!.left ? card.top - cards[i]!.bottom : []))
    expect(gaps.length).toBeGreaterThan(5)
    expect(Math.min(...gaps)).toBeGreaterThan(7)
    expect(Math.max(...gaps)).toBeLessThan(13)
  }
  await expect(expectEvenGaps).toPass()

  const { posts, follows } = sandbox.world.community
  const [me] = sandbox.world.gamers.keys()
  const rendered = new Set((await boxes()).map(({ id }) => id))
  const questionAuthors = new Set(
    posts
      .filter(post => post.dataType === 'wenda')
      .slice(0, 10)
      .map(({ gamerId }) => gamerId),
  )
  const post = posts.find(
    one =>
      rendered.has(one.postId) &&
      one.dataType === 'post' &&
      questionAuthors.has(one.gamerId) &&
      one.gamerId !== me &&
      !follows.has(me!, one.gamerId),
  )!
  const heightOf = async () => {
    const box = (await boxes()).find(({ id }) => id === post.postId)!
    return box.bottom - box.top
  }
  const before = await heightOf()
  const { nickName } = sandbox.world.gamers.get(post.gamerId)!
  await page.getByRole('tab', { name: '问答' }).tap()
  await page.locator('.post-item', { hasText: nickName }).first().getByRole('button', { name: '关注' }).tap()
  await page.getByRole('tab', { name: '推荐' }).tap()
  await expect.poll(heightOf).toBeGreaterThan(before + 20)
  await expect(expectEvenGaps).toPass()

  await page.addStyleTag({ content: '.waterfall-item h3 { line-height: 2.5 !important }' })
  await expect.poll(heightOf).toBeGreaterThan(before + 30)
  await expect(expectEvenGaps).toPass()
})

test('in two columns cards move only with the scroll @iphone', async ({ page, open, loginAs, sandbox }) => {
  /** Scrolls for 100 frames, and returns the most px by which a card moved otherwise. */
  const slip = (step: number) =>
    list(page).evaluate(async (one, step) => {
      let most = 0
      let before = new Map<Element, number>()
      for (let frame = 0; frame < 100; frame++) {
        await new Promise(requestAnimationFrame)
        const start = one.scrollTop
        one.scrollTop += step
        const scrolled = one.scrollTop - start
        await new Promise(painted => setTimeout(painted))
        const cards = [...one.querySelectorAll('.waterfall-item')]
        const now = new Map(cards.map(card => [card, card.getBoundingClientRect().top]))
        for (const [card, top] of now)
          most = Math.max(most, Math.abs((before.get(card) ?? top + scrolled) - scrolled - top))
        before = now
      }
      return most
    }, step)
  // Each page repeats an advert, which has no post id.
  sandbox.faults.add({
    path: '/post/pageQueryPosts',
    change: body => {
      const { data } = body as { data: object[] }
      return { ...(body as object), data: data.with(9, { dataType: 'ad', adInfo: { adId: '1', img: 'ad.png' } }) }
    },
  })
  await loginAs()
  await open('/')
  await expect(first(page)).toBeVisible()
  await list(page).evaluate(one => one.scrollTo(0, one.scrollHeight)) // past cards that were never rendered
  await expect.poll(() => readCard(page)).toBeDefined()
  expect(await slip(-100)).toBeLessThan(2)
  expect(await slip(100)).toBeLessThan(2)

  await page.getByRole('tab', { name: '问答' }).tap()
  await page.locator('.post-item').first().getByRole('button', { name: '关注' }).tap()
  await page.getByRole('tab', { name: '推荐' }).tap()
  await rested(page)
  expect(await slip(-100)).toBeLessThan(2)

  // On a narrower screen some texts need another line.
  await page.addStyleTag({ content: '@media (max-width: 360px) { .waterfall-item { letter-spacing: 5px } }' })
  await slip(100)
  await page.setViewportSize({ width: 360, height: 844 })
  await rested(page)
  expect(await slip(-100)).toBeLessThan(2)
})

test('at the end of the list, a narrower screen shows the same cards', async ({ page, open }) => {
  await open('/')
  await expect(first(page)).toBeVisible()
  await read(page, 8)
  await page.route('**/post/pageQueryPosts', () => {}) // never answered
  await list(page).evaluate(one => one.scrollTo(0, one.scrollHeight))
  await rested(page)
  const { id } = (await readCard(page))!
  await page.setViewportSize({ width: 320, height: 844 })
  await rested(page)
  await expect(page.locator(`[data-post-id="${id}"]`)).toBeInViewport()
})

test('adverts, which have no post id, overlap no card', async ({ page, open }) => {
  await open('/')
  await expect(page.locator('.waterfall-item .is-ad').first()).toBeVisible()
  await read(page, 2)
  const overlaps = await page.locator('.waterfall-item:visible').evaluateAll(cards => {
    const boxes = cards.map(card => card.getBoundingClientRect())
    return boxes.filter(a => boxes.some(b => a !== b && a.left === b.left && a.top <= b.top && b.top < a.bottom))
  })
  expect(overlaps).toEqual([])
})

test('a small screen shows a failed switch, and the publish button covers no control', async ({
  page,
  open,
  loginAs,
  sandbox,
}) => {
  await page.setViewportSize({ width: 320, height: 568 })
  await loginAs()
  await open('/')
  await expect(first(page)).toBeVisible()
  const toggle = (await page.getByRole('button', { name: '双列' }).boundingBox())!
  const publish = (await page.getByRole('button', { name: '发布', exact: true }).boundingBox())!
  expect(toggle.x + toggle.width).toBeLessThanOrEqual(publish.x)
  sandbox.faults.add({ path: '/post/pageQueryPosts', drop: true })
  await page.locator('.scene-bar').getByRole('button', { name: '精华' }).tap()
  await expect(page.getByRole('button', { name: '点击重试' })).toBeInViewport({ ratio: 1 })
})

test('quick links show no broken pictures, and get them when the network is back', async ({ page, context, open }) => {
  const pictures = page.locator('.quick-link > span > img')
  await page.route('**/gen/icon/**', route => route.abort())
  await open('/')
  await expect(first(page)).toBeVisible()
  await expect(page.getByRole('button', { name: '陪练' })).toBeVisible()
  await expect(pictures.first()).toHaveCSS('filter', 'opacity(0)')
  await context.setOffline(true)
  await page.unrouteAll()
  await context.setOffline(false)
  await expect(pictures.first()).toHaveJSProperty('naturalWidth', 176)
  await expect(pictures.first()).toHaveCSS('filter', 'none')
})

test('a picture that a bad line has lost comes by itself', async ({ page, open }) => {
  await page.route('**/gen/icon/**', route => route.abort(), { times: 1 })
  const lost = page.waitForEvent('requestfailed')
  await open('/')
  const address = (await lost).url()
  await expect(page.locator(`img[src="${address}"]`)).toHaveJSProperty('naturalWidth', 176)
})

test('a game with the same name as a tab has a tab of its own', async ({ page, open, sandbox }) => {
  sandbox.faults.add({
    path: '/game/listQueryMainGame',
    change: body => ({
      ...(body as object),
      data: [
        { gameId: '1001', name: '推荐' },
        { gameId: '1002', name: '推荐' },
      ],
    }),
  })
  await open('/')
  await expect(first(page)).toBeVisible()
  const tabs = page.getByRole('tab', { name: '推荐' })
  await expect(tabs).toHaveCount(3)
  const requested = page.waitForRequest(
    request => (request.postDataJSON() as { scene?: string } | null)?.scene === 'homeHotGame',
  )
  await tabs.nth(2).tap()
  expect((await requested).postDataJSON()).toMatchObject({ gameId: '1002' })
  await expect(page.locator('[role=tab][aria-selected=true]')).toHaveCount(1)
})

test('the follow tab sends a visitor to the login, and back returns to the previous tab', async ({
  page,
  top,
  open,
}) => {
  await open('/')
  await expect(first(page)).toBeVisible()
  await page.getByRole('button', { name: '关注', exact: true }).tap()
  await expect(top).toHaveAttribute('data-page', 'pagesPassport/index')
  await page.goBack()
  await expect(page.locator('.scene-bar .active')).toHaveText('全部')
})

test('the post of an author blocked on its page leaves the list below', async ({ page, top, open, loginAs }) => {
  await loginAs()
  await open('/')
  const card = first(page)
  await expect(card).toBeVisible()
  const [id] = await ids(card)
  await card.tap()
  await top.getByRole('button', { name: '更多', exact: true }).tap()
  await top.getByRole('button', { name: '拉黑' }).tap()
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')
  await expect(page.locator(`[data-post-id="${id}"]`)).toHaveCount(0)
})

test('a banner tap is reported and opens its link; the built-in banner does nothing', async ({ page, top, open }) => {
  const visits: string[] = []
  page.on('request', request => {
    if (request.url().endsWith('/visit/newPv')) visits.push((request.postDataJSON() as { pageQuery: string }).pageQuery)
  })
  const { until, release } = gate()
  await page.route('**/banner/getBanners', async route => {
    await until
    await route.continue()
  })
  await page.clock.install()
  await open('/')
  const banner = page.locator('.top-banner')
  await banner.tap()
  release()
  await expect(banner.locator('img')).toHaveCount(3)
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')
  expect(visits.filter(query => query?.includes('bannerId'))).toEqual([])
  await page.clock.fastForward(5000)
  await expect(banner.locator('img').nth(1)).toHaveClass('shown')
  await banner.tap()
  await expect(top).toHaveAttribute('data-page', 'pagesNews/activity')
  expect(visits.filter(query => query?.includes('bannerId'))).toEqual(['bannerId=602'])
})
