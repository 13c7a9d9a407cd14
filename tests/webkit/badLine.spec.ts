import { startLine } from '../line'
import { test as base } from './fixtures'

/** A line that fails the first request for the search page. */
const test = base.extend({
  baseURL: async ({ server }, use) => {
    let isLost = false
    const line = await startLine(server.port, request => {
      if (isLost || !request.includes('GET /assets/pagesSearch-')) return undefined
      isLost = true
      return 'HTTP/1.1 503 Lost\r\ncontent-length: 0\r\n\r\n'
    })
    await use(line.address)
    line.close()
  },
})

test('a page that was lost comes by itself', async ({ openAs, see, tap }) => {
  await openAs('阿柚', '/')
  await tap('搜索...')
  await see('[data-page="pagesSearch/index"] input', '')
})
