// @vitest-environment node
import { Hono } from 'hono'
import { expect, test } from 'vitest'
import { API_BASE } from './app'
import { openSandbox } from './openSandbox'
import { errorHandler } from './reply'
import { addRoutes, type Family } from './routes'
import { FIRST } from './world/accounts'

const sources = import.meta.glob<string>('../src/api/**/*.ts', { eager: true, query: '?raw', import: 'default' })
const sandbox = openSandbox({ posts: 0 })

// The type check holds a routes file to its family. This finds a family without one, and two routes for one path.
test('every endpoint of the contract has exactly one route', () => {
  const declared = Object.values(sources).flatMap(source =>
    [...source.matchAll(/^\s*'((?:GET|POST) [^'?]+)[^']*':/gm)].map(([, endpoint]) => endpoint),
  )
  const served = sandbox.app.routes
    .filter(({ method, path }) => method !== 'ALL' && path.startsWith(API_BASE))
    .map(({ method, path }) => `${method} ${path.slice(API_BASE.length)}`)
  expect(served.sort()).toEqual([...new Set(declared)].sort())
})

const family: Family = () => ({
  'GET /things/:id': { public: ({ input }) => input.all },
  'GET /things/all': { public: () => 'all' },
  'POST /things/:id': ({ input }) => input.all,
  'POST /mark?status=:status': ({ input }) => input.all,
})
const token = sandbox.sessions.open(sandbox.world.gamerByTel(FIRST)!)

test.each([
  ['a fixed path wins over a parameter', '/things/all', undefined, '', { data: 'all' }],
  ['a parameter is decoded', '/things/a%2Fb?page=2', undefined, '', { data: { id: 'a/b', page: '2' } }],
  ['a body cannot replace a parameter', '/things/1', '{"id":2,"name":"x"}', token, { data: { id: '1', name: 'x' } }],
  ['a list as the body, beside a query', '/mark?status=on', '[1]', token, { data: { status: 'on', $body: [1] } }],
  ['a login is required by default', '/things/1', '{}', '', { code: 'invalidticket' }],
])('%s', async (_, path, body, authorization, expected) => {
  const api = new Hono().onError(errorHandler(200))
  addRoutes(api, [family], sandbox)
  const response = await api.request(path, { method: body ? 'POST' : 'GET', body, headers: { authorization } })
  expect(await response.json()).toMatchObject(expected)
})
