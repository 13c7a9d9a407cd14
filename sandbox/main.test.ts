// @vitest-environment node
import { once } from 'node:events'
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { connect } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startServer } from './main'

const app = mkdtempSync(join(tmpdir(), 'app-'))
let server: Awaited<ReturnType<typeof startServer>>

beforeAll(async () => {
  mkdirSync(join(app, 'assets'))
  writeFileSync(join(app, 'index.html'), '<head><title></title></head>the app')
  writeFileSync(join(app, 'assets/main-1.js'), 'let a')
  writeFileSync(join(app, 'assets/main-1.js.gz'), 'pressed')
  server = await startServer({ app, posts: 10 })
})
afterAll(async () => {
  await server.close()
  rmSync(app, { recursive: true })
})

test.each([
  ['/', 200, 'no-cache'],
  ['/pagesPost/postDetail?postId=5', 200, 'no-cache'],
  ['/assets/main-1.js', 200, 'public, max-age=31536000, immutable'],
  ['/assets/main-0.js', 404, null],
  ['/..%2f..%2fpackage.json', 404, null],
  ['/api/v2/game/listQueryMainGame', 200, null],
  ['/api/v2/nothing/here', 404, null],
])('%s responds with %i', async (path, status, cache) => {
  const reply = await fetch(`http://127.0.0.1:${server.port}${path}`, { headers: { 'accept-encoding': 'identity' } })
  expect([reply.status, reply.headers.get('cache-control')]).toEqual([status, cache])
})

test("the phone's script is loaded before the app's", async () => {
  const page = await (await fetch(`http://127.0.0.1:${server.port}/pages/mine/mine`)).text()
  const [, script] = /<\/title><script defer src="(.*?)">/.exec(page) ?? []
  expect((await fetch(`http://127.0.0.1:${server.port}${script}`)).headers.get('content-type')).toContain('javascript')
})

test.each(['/api/v2/visit/newPv', '/cos/quest/a.png', '/sandbox/faults'])(
  'a body that would keep everybody waiting is refused: %s',
  async path => {
    const body = ' '.repeat(7 * 2 ** 20)
    const reply = await fetch(`http://127.0.0.1:${server.port}${path}`, { method: 'POST', body })
    expect(await reply.json()).toMatchObject({ message: '请求内容过大' })
  },
)

test('a form of many parts, which takes minutes to read, is refused', async () => {
  const part = '--b\r\nContent-Disposition: form-data; name="file"; filename="a"\r\n\r\n\r\n'
  const headers = { 'content-type': 'multipart/form-data; boundary=b' }
  const body = `${part.repeat(1000)}--b--`
  const reply = await fetch(`http://127.0.0.1:${server.port}/api/v2/visit/newPv`, { method: 'POST', headers, body })
  expect(await reply.json()).toMatchObject({ message: '请求内容无法识别' })
})

test('a WebSocket that nobody serves is closed, so that none can break later', async () => {
  const socket = connect(server.port, '127.0.0.1').resume()
  socket.write('GET / HTTP/1.1\r\nHost: app\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n')
  await once(socket, 'close')
})

test('a dropped connection and a port in use', async () => {
  server.sandbox.faults.add({ path: '/about/getPolicy', drop: true, times: 1 })
  await expect(fetch(`http://127.0.0.1:${server.port}/api/v2/about/getPolicy`)).rejects.toThrow('fetch failed')
  await expect(startServer({ app, port: server.port, posts: 10 })).rejects.toThrow(`Port ${server.port} is taken`)
})
