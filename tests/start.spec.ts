import { expect, test } from './fixtures'

test('the release build opens on the first tab, and on any other address', async ({ page, open }) => {
  await open('/')
  await expect(page.locator('.frame.top')).toHaveAttribute('data-page', 'pages/post/post')
  await open('/pagesSearch/index')
  await expect(page.locator('.frame.top')).toHaveAttribute('data-page', 'pagesSearch/index')
})

test('a login holds over a start', async ({ page, open, loginAs }) => {
  await loginAs('阿柚')
  await open('/pagesMy/about')
  await expect(page.locator('.frame.top')).toHaveAttribute('data-page', 'pagesMy/about')
})

test('pages for developers are not in the release', async ({ page, open }) => {
  await open('/dev')
  await expect(page.locator('.frame.top')).not.toHaveAttribute('data-page', 'dev')
})
