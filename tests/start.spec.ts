import { expect, test } from './fixtures'

test('the release build opens on the first tab, and on any other address', async ({ top, open }) => {
  await open('/')
  await expect(top).toHaveAttribute('data-page', 'pages/post/post')
  await open('/pagesSearch/index')
  await expect(top).toHaveAttribute('data-page', 'pagesSearch/index')
})

test('a login survives a restart', async ({ top, open, loginAs }) => {
  await loginAs('阿柚')
  await open('/pagesMy/about')
  await expect(top).toHaveAttribute('data-page', 'pagesMy/about')
})

test('pages for developers are not in the release', async ({ top, open }) => {
  await open('/dev')
  await expect(top).not.toHaveAttribute('data-page', 'dev')
})
