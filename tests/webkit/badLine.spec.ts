import { once } from 'node:events'
import { connect, createServer, type AddressInfo } from 'node:net'
import { test as base } from './fixtures'

/** A line that fails the first request for the search page. */
const test = base.extend({
  baseURL: async ({ server }, use) => {
    let isLost = false
    const line = createServer(phone => {
      const service = connect(server.port, '127.0.0.1')
      phone.on('data', data => {
        const fails = !isLost && data.includes('GET /assets/pagesSearch-')
        if (fails) phone.write('HTTP/1.1 503 Lost\r\ncontent-length: 0\r\n\r\n')
        else service.write(data)
        isLost ||= fails
      })
      service.pipe(phone)
      for (const end of [phone, service])
        end.on('error', () => {}).on('close', () => [phone, service].forEach(one => one.destroy()))
    }).listen(0, '127.0.0.1')
    await once(line, 'listening')
    await use(`http://127.0.0.1:${(line.address() as AddressInfo).port}`)
    line.close()
  },
})

test('a page that was lost comes by itself', async ({ openAs, see, tap }) => {
  await openAs('阿柚', '/')
  await tap('搜索...')
  await see('[data-page="pagesSearch/index"] input', '')
})
