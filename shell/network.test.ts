// @vitest-environment node
import { once } from 'node:events'
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { text } from 'node:stream/consumers'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { readFile } from './files'
import { download, request, type RequestOptions } from './network'

const handlers: Record<string, (req: IncomingMessage, res: ServerResponse) => unknown> = {
  '/echo': async (req, res) =>
    res
      .setHeader('X-Trace', 'abc')
      .end(
        JSON.stringify({ method: req.method, url: req.url, type: req.headers['content-type'], body: await text(req) }),
      ),
  '/broken': (_req, res) => res.writeHead(502).end('<h1>Bad gateway</h1>'),
  '/silent': () => {},
  '/half': (_req, res) => res.writeHead(200, { 'content-length': 100 }).write('{"half":'),
  '/cut': (_req, res) => {
    res.writeHead(200, { 'content-length': 100 }).write('{')
    setTimeout(() => res.destroy(), 20)
  },
  '/%E5%9B%BE.png': (_req, res) => res.setHeader('content-type', 'image/png').end('png'),
}
const server = createServer((req, res) => void handlers[req.url!.split('?')[0]!]!(req, res))
let host: string
beforeAll(async () => {
  vi.stubGlobal('location', new URL('http://phone.test/'))
  await once(server.listen(0, '127.0.0.1'), 'listening')
  host = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => {
  server.closeAllConnections()
  server.close()
})

const form = { 'Content-Type': 'application/x-www-form-urlencoded' }
const data = { name: '阿 柚&', page: 1, none: undefined, nothing: null, list: [1, 2] }

test.each<[Omit<RequestOptions, 'url'>, Record<string, unknown>]>([
  [{ data }, { method: 'GET', url: '/echo?a=1&name=%E9%98%BF+%E6%9F%9A%26&page=1&list=%5B1%2C2%5D', body: '' }],
  [{ data: { none: undefined } }, { url: '/echo?a=1' }],
  [
    { method: 'POST', data, headers: { 'Content-Type': 'application/json' } },
    { method: 'POST', url: '/echo?a=1', body: '{"name":"阿 柚&","page":1,"nothing":null,"list":[1,2]}' },
  ],
  [
    { method: 'POST', data, headers: form },
    { type: form['Content-Type'], body: 'name=%E9%98%BF+%E6%9F%9A%26&page=1&list=%5B1%2C2%5D' },
  ],
])('sends %j', async (options, received) => {
  const reply = await request({ url: `${host}/echo?a=1`, ...options })
  expect(reply).toMatchObject({ status: 200, data: received })
  expect(reply.headers.get('x-trace')).toBe('abc')
})

test('an error status resolves instead of rejecting', async () => {
  expect(await request({ url: `${host}/broken` })).toMatchObject({ status: 502, data: '<h1>Bad gateway</h1>' })
})

test.each([
  ['/silent', 'timeout'],
  ['/half', 'timeout'],
  ['/silent', 'abort'],
  ['/half', 'abort'],
  ['/cut', 'offline'],
  ['nowhere', 'offline'],
])('%s fails with %s', async (path, reason) => {
  const url = path === 'nowhere' ? 'http://127.0.0.1:1/' : host + path
  const timeout = reason === 'timeout' ? 150 : undefined
  await Promise.all(
    [request({ url, timeout }), download(url, timeout)].map(task => {
      if (reason === 'abort') setTimeout(task.abort, 30)
      return expect(task).rejects.toMatchObject({ reason, message: `request:fail ${reason}` })
    }),
  )
})

test('a downloaded file keeps its name and content', async () => {
  const { status, file } = await download(`${host}/%E5%9B%BE.png?size=1`)
  expect(status).toBe(200)
  expect(file).toMatchObject({ type: 'image/png', size: 3 })
  expect(file.path).toMatch(/\.png$/)
  expect(await (await readFile(file.path)).text()).toBe('png')
})
