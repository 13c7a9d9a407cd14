import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect } from '../fixtures'
import { test } from './fixtures'

/** The pages of another site. Each adds two entries to the history. */
const site = createServer(({ url }, res) => {
  const next = { '/links': '/1', '/1': '/2' }[url!]
  const work = next ? `location.href = '${next}'` : url === '/script' && `[1, 2].forEach(n => history.pushState(n, ''))`
  res.setHeader('content-type', 'text/html').end(`<script>onload = () => setTimeout(() => { ${work} })</script>`)
})

test.beforeAll(async () => {
  await once(site.listen(0, '127.0.0.1'), 'listening')
})
test.afterAll(() => {
  site.close()
})

/** Runs in the page. */
const address = () => `${location.pathname} ${history.state?.at}`

for (const path of ['links', 'script'])
  test(`whoever comes back from a web page goes on in the app: ${path}`, async ({ openAs, tap, webkit }) => {
    const { port } = site.address() as AddressInfo
    await openAs('阿柚', `/?redirect=${encodeURIComponent(`http://127.0.0.1:${port}/${path}`)}`, () => {
      sessionStorage.start = history.length
    })
    await expect.poll(() => webkit.evaluate(() => history.length - sessionStorage.start, undefined)).toBe(3)
    await tap('返回')
    await expect.poll(() => webkit.evaluate(address, undefined)).toBe('/ 0')
    await tap('消息')
    await expect.poll(() => webkit.evaluate(address, undefined)).toBe('/pages/message/message 0')
  })

/** Runs in the page: adds two entries to an activity's history, and asks for the login there. */
function logInFromActivity() {
  const activity = document.querySelector('iframe')?.contentWindow
  const button = activity?.document.querySelector('button')
  if (!button || activity!.document.readyState !== 'complete') return false
  for (const n of [1, 2]) activity!.history.pushState(n, '')
  button.click()
  return true
}

test('a swipe back from the login leads past the activity that asked for it', async ({ webkit, baseURL }) => {
  await webkit.open(`${baseURL}/?redirect=%2Fact%2Ffriends`)
  await expect.poll(() => webkit.evaluate(logInFromActivity, undefined)).toBe(true)
  await expect.poll(() => webkit.evaluate(address, undefined)).toBe('/pagesPassport/index 1')
  await webkit.evaluate(() => history.back(), undefined)
  await expect.poll(() => webkit.evaluate(address, undefined)).toBe('/ 0')
})
