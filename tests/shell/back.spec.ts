import type { Page } from '@playwright/test'
import { expect, test } from './fixtures'

test.beforeEach(async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' })
})

/** Shows a web page on the top page, whose script adds entries to the history. */
const addWebPage = (page: Page, entries: number) =>
  page.evaluate(async entries => {
    const frame = document.createElement('iframe')
    frame.src = '/favicon.ico'
    await new Promise(loaded => {
      frame.onload = loaded
      document.querySelector('.top .query')!.append(frame)
    })
    for (let n = 0; n < entries; n++) frame.contentWindow!.history.pushState(n, '')
  }, entries)

const ways = {
  'the browser': () => history.back(),
  "the phone's key": () => {
    void window.test.pressBack()
  },
  "the bar's arrow": () => document.querySelector<HTMLElement>('.top .shell-bar button')!.click(),
}

for (const [name, press] of Object.entries(ways)) {
  test(`a back press by ${name} closes popups, then calls the page's hook, then leaves it`, async ({
    page,
    open,
    hookCalls,
    stack,
    top,
  }) => {
    await open('/')
    await page.evaluate(() => window.test.navigateTo({ url: '/page/bar?keeps=1&popup=1' }))
    await top.locator('.open').click()
    await hookCalls()

    for (const left of [1, 0]) {
      // two layers
      await page.evaluate(press)
      await expect.poll(() => page.evaluate(() => window.test.topPage()!.layers.length)).toBe(left)
    }
    expect(await hookCalls()).toEqual([])
    await page.evaluate(press)
    await expect.poll(() => hookCalls()).toEqual(['press /page/bar?keeps=1&popup=1'])
    expect(await stack()).toHaveLength(2)
    await page.evaluate(press)
    await expect.poll(() => stack()).toEqual(['/'])
  })
}

test('the first page can consume a back press after a user gesture; otherwise the app is left', async ({
  page,
  open,
  stack,
}) => {
  await page.goto('about:blank')
  await open('/page/plain?popup=1')
  await page.click('.query')
  await page.goBack()
  await expect(page.locator('.popup')).toHaveCount(0)
  expect(await stack()).toEqual(['/page/plain?popup=1'])
  await page.goBack()
  await expect(page).toHaveURL('about:blank')
})

test('forward opens the closed pages again, unless others took their place', async ({ page, open, stack, top }) => {
  await open('/')
  await page.evaluate(async () => {
    for (const n of [1, 2, 3]) await window.test.navigateTo({ url: `/page/plain?n=${n}` })
  })
  await page.evaluate(() => history.go(-3))
  await expect.poll(stack).toEqual(['/'])
  await page.evaluate(() => history.go(2))
  await expect.poll(stack).toEqual(['/', '/page/plain?n=1', '/page/plain?n=2'])
  await expect(top.locator('.query')).toHaveText('{"n":"2"}')
  await page.evaluate(() => window.test.redirectTo({ url: '/page/other' }))
  await page.goForward()
  await page.waitForTimeout(300)
  expect(await stack()).toEqual(['/', '/page/plain?n=1', '/page/other'])
  await expect(page).toHaveURL('/page/other')
})

test('back works from a web page that has filled the history', async ({ page, open, stack }) => {
  await open('/')
  await page.evaluate(() => window.test.navigateTo({ url: '/page/plain' }))
  await addWebPage(page, 60)
  await page.evaluate(() => window.test.navigateBack())
  // Going back over the web page's entries could end before the app.
  expect(await page.evaluate(() => history.length)).toBe(50)
  await page.evaluate(() => window.test.navigateTo({ url: '/page/other' }))
  expect(await stack()).toEqual(['/', '/page/other'])
  await expect(page).toHaveURL('/page/other')
  await page.goBack()
  await expect.poll(stack).toEqual(['/'])
})

test('a web page leaves nothing in the history when another page takes its place', async ({ page, open, stack }) => {
  await open('/')
  await page.evaluate(() => window.test.navigateTo({ url: '/page/plain' }))
  await addWebPage(page, 2)
  await page.evaluate(() => window.test.redirectTo({ url: '/page/other' }))
  await page.goBack()
  await expect.poll(stack).toEqual(['/'])
})

test('a redirect on the return from a web page adds no entry: the next press would leave the app', async ({
  page,
  open,
}) => {
  await page.emulateMedia({ reducedMotion: 'no-preference' }) // the web page slides away meanwhile
  await open('/')
  await page.evaluate(async () => {
    const { navigateTo, redirectTo, stack, whenOnTop } = window.test
    for (const n of [1, 2]) await navigateTo({ url: `/page/plain?n=${n}` })
    whenOnTop(stack[1], () => void redirectTo({ url: '/page/other' }))
  })
  await addWebPage(page, 0)
  const length = await page.evaluate(() => history.length)
  await page.goBack()
  await expect(page).toHaveURL('/page/other')
  expect(await page.evaluate(() => history.length)).toBe(length)
})
