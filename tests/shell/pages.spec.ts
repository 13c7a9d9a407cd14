import { expect, test } from './fixtures'

test.beforeEach(async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' })
})

test('a page gets its query decoded once: from a link, from the app, after a reload', async ({ page, open, top }) => {
  const query = 'name=%E9%98%BF%E6%9F%9A&rate=100%25&sum=1%2B1&back=%2Fb%3Fid%3D5%2526&cut=%E9%98'
  const read = JSON.stringify({ name: '阿柚', rate: '100%', sum: '1+1', back: '/b?id=5%26', cut: '%E9%98' })
  const shown = top.locator('.query')
  await open(`/page/plain?${query}`)
  await expect(shown).toHaveText(read)
  await page.evaluate(url => window.test.navigateTo({ url }), `/page/other?${query}`)
  await expect(shown).toHaveText(read)
  await page.reload()
  await expect(shown).toHaveText(read)
})

test('the hooks of pages run in order', async ({ page, open, told }) => {
  await open('/')
  expect(await told()).toEqual(['launch ', 'app show', 'load /', 'show /', 'ready /'])
  await page.evaluate(async () => {
    const { navigateTo, redirectTo, navigateBack, switchTab, reLaunch } = window.test
    await navigateTo({ url: '/page/plain?n=1' })
    await navigateTo({ url: '/page/plain?n=2' })
    await redirectTo({ url: '/page/other' })
    await navigateBack()
    await switchTab({ url: '/tab/two' })
    await switchTab({ url: '/tab/one' })
    await reLaunch({ url: '/page/other?last' })
  })
  await expect(page.locator('.frame')).toHaveCount(1)
  expect(await told()).toEqual([
    'hide /',
    'load /page/plain?n=1',
    'show /page/plain?n=1',
    'ready /page/plain?n=1',
    'hide /page/plain?n=1',
    'load /page/plain?n=2',
    'show /page/plain?n=2',
    'ready /page/plain?n=2',
    'unload /page/plain?n=2',
    'load /page/other',
    'show /page/other',
    'ready /page/other',
    'unload /page/other',
    'show /page/plain?n=1',
    'unload /page/plain?n=1',
    'load /tab/two',
    'show /tab/two',
    'ready /tab/two',
    'hide /tab/two',
    'show /',
    'unload /',
    'unload /tab/two',
    'load /page/other?last',
    'show /page/other?last',
    'ready /page/other?last',
  ])
})

test('a reload opens the page on top, and the others on return', async ({ page, open, told, stack, top }) => {
  await open('/tab/two')
  await page.evaluate(async () => {
    for (const url of ['/page/plain?name=%E9%98%BF', 'other?relative=1', '/page/sheet', '/page/fade'])
      await window.test.navigateTo({ url })
  })
  const before = await stack()
  expect(before[2]).toBe('/page/other?relative=1')
  await told()
  await page.reload()
  await expect(top.locator('.query')).toBeVisible()
  expect(await stack()).toEqual(before)
  // What shows through transparent pages is there too; what lies below is not built yet.
  await expect(page.locator('.frame')).toHaveCount(3)
  expect((await told(/^load/)).sort()).toEqual(['load /page/fade', 'load /page/other?relative=1', 'load /page/sheet'])

  for (const below of before.slice(0, -1).reverse()) {
    await page.goBack()
    await expect(page).toHaveURL(below)
    await expect(top).toHaveAttribute('data-page', below.slice(1).split('?')[0]!)
  }
  expect(await told(/^load/)).toEqual(['load /page/plain?name=%E9%98%BF', 'load /tab/two'])
})

test('several pages of one route live side by side', async ({ page, open, top }) => {
  await open('/page/plain?n=1&popup=1')
  await page.evaluate(() => window.test.navigateTo({ url: '/page/plain?n=2' }))
  await expect(top.locator('.popup')).toHaveCount(0)
  await page.goBack()
  await expect(top.locator('.query')).toContainText('"n":"1"')
  await expect(top.locator('.popup')).toBeVisible()
})

test('an eleventh page is refused; other moves still work', async ({ page, open }) => {
  await open('/')
  const answers = await page.evaluate(async () => {
    const { navigateTo, redirectTo, stack } = window.test
    const answers: string[] = []
    for (let i = 2; i <= 11; i++)
      await navigateTo({ url: `/page/plain?n=${i}`, fail: ({ errMsg }) => answers.push(`${i}: ${errMsg}`) })
    await redirectTo({
      url: '/page/other',
      success: () => answers.push(`${stack.length} pages, the last one ${stack.at(-1)!.url}`),
    })
    return answers
  })
  expect(answers).toEqual(['11: navigateTo:fail limit exceed', '10 pages, the last one /page/other'])
})

test('moves that lead nowhere fail and say why', async ({ page, open, stack }) => {
  await open('/')
  const answers = await page.evaluate(async () => {
    const { navigateTo, redirectTo, switchTab, navigateBack, notFound } = window.test
    const answers: string[] = []
    const fail = ({ errMsg }: { errMsg: string }) => answers.push(errMsg)
    await navigateTo({ url: '/page/nowhere?a=1', fail })
    await redirectTo({ url: '/constructor', fail })
    await switchTab({ url: '/page/plain', fail })
    await navigateBack({ fail })
    return [...answers, ...notFound]
  })
  expect(answers).toEqual([
    'navigateTo:fail page not found',
    'redirectTo:fail page not found',
    'switchTab:fail not a tab page',
    'navigateBack:fail no page below',
    '/page/nowhere',
    '/constructor',
  ])
  expect(await stack()).toEqual(['/'])
})

test('interceptors are asked in order, may refuse, and hear of failures', async ({ page, open, stack }) => {
  await open('/')
  const heard = await page.evaluate(async () => {
    const { interceptNavigation, navigateTo, redirectTo, navigateBack } = window.test
    const heard: string[] = []
    for (const name of ['first', 'second']) {
      interceptNavigation({
        before(move, url) {
          heard.push(`${name} ${move} ${url}`)
          return !(name === 'first' && url?.includes('secret'))
        },
        failed: (_move, { errMsg }) => heard.push(`${name} heard: ${errMsg}`),
      })
    }
    await navigateTo({ url: '/page/plain?secret', fail: ({ errMsg }) => heard.push(errMsg) })
    await redirectTo({ url: '/page/nowhere' })
    await navigateTo({ url: '/page/plain' })
    await navigateBack()
    return heard
  })
  expect(heard).toEqual([
    'first navigateTo /page/plain?secret',
    'navigateTo:fail refused',
    'first redirectTo /page/nowhere',
    'second redirectTo /page/nowhere',
    'first heard: redirectTo:fail page not found',
    'second heard: redirectTo:fail page not found',
    'first navigateTo /page/plain',
    'second navigateTo /page/plain',
    'first navigateBack undefined',
    'second navigateBack undefined',
  ])
  expect(await stack()).toEqual(['/'])
})

test('a tab page is kept as it was left, and built anew for another query', async ({ page, open, told, top }) => {
  await open('/tab/one?rows=100')
  await top.locator('.scroller').evaluate(scroller => {
    scroller.scrollTop = 900
  })
  await told()
  await page.evaluate(async () => {
    for (const url of ['/tab/two', '/tab/one', '/tab/one?game=5', '/tab/one?game=5', '/tab/two', '/tab/one'])
      await window.test.switchTab({ url })
  })
  expect(await told(/^(load|unload)/)).toEqual(['load /tab/two', 'unload /tab/one?rows=100', 'load /tab/one?game=5'])
  await expect(top.locator('.query')).toHaveText('{"game":"5"}')
})

test('an old address leads to the page that took its place; a launch may be led elsewhere', async ({
  page,
  open,
  top,
}) => {
  await open('/old/plain?id=5')
  await expect(top).toHaveAttribute('data-page', 'page/plain')
  await expect(top.locator('.query')).toHaveText('{"id":"5"}')
  await open('/page/locked?id=5')
  await expect(top.locator('.query')).toHaveText('{"instead":"1"}')
  await expect(page).toHaveURL('/page/plain?instead=1')
})

test('a page is shown again when the app returns to the foreground', async ({ page, open, told }) => {
  await open('/page/plain')
  await told()
  const turn = (state: string) =>
    page.evaluate(state => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }, state)
  await turn('hidden')
  await turn('visible')
  expect(await told()).toEqual(['hide /page/plain', 'app hide', 'show /page/plain', 'app show'])
})
