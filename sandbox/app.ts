import { Hono } from 'hono'
import { families } from './families'
import { createFaults, type Fault } from './faults'
import { Refusal } from './reply'
import { createSessions } from './sessions'
import { createWorld, type Gamer, type World, type WorldOptions } from './world'

/** What a path family gets to work with. */
export interface Sandbox {
  world: World
  sessions: ReturnType<typeof createSessions>
  faults: ReturnType<typeof createFaults>
}

export type Env = { Variables: { me?: Gamer; token: string } }
export type Api = Hono<Env>
/** Adds the server paths of one family ("/post/...") to the API. */
export type Family = (api: Api, sandbox: Sandbox) => void

/** The REST server's base below the host. */
export const API_BASE = '/api/v2'

export function createSandbox(options: WorldOptions = {}) {
  const world = createWorld(options)
  const sandbox: Sandbox = { world, sessions: createSessions(world), faults: createFaults() }
  const api: Api = new Hono<Env>()
  api.use(async (c, next) => {
    const token = c.req.header('authorization') ?? ''
    c.set('token', token)
    c.set('me', sandbox.sessions.gamerOf(token))
    const fault = sandbox.faults.match(c.req.path.slice(API_BASE.length))
    if (fault) return fault(c, next)
    await next()
  })
  for (const family of families) family(api, sandbox)
  api.notFound(c => c.json({ code: 'not_found', message: '请求的信息不存在' }, 404))
  api.onError((error, c) => {
    if (error instanceof Refusal) return c.json({ code: error.code, message: error.message, data: error.data })
    console.error(error)
    return c.json({ code: 'error', message: '服务器开小差了,请稍后再试' })
  })
  const app = new Hono()
  app.route(API_BASE, api)
  return { app, ...sandbox }
}

export { input } from './input'
export { paged } from './paging'
export { mustLogin, ok, Refusal } from './reply'
export type { Fault }
