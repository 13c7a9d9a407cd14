import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { cors } from 'hono/cors'
import { createAutoplay } from './autoplay'
import { createFaults } from './faults'
import { limitBody } from './input'
import { createLogins } from './logins'
import { createPayments } from './payments'
import { errorHandler } from './reply'
import { createReports } from './reports'
import { addRoutes, type Family } from './routes'
import { createSessions } from './sessions'
import { createSms } from './sms'
import { createStorage } from './storage'
import { createCredentials } from './storage/credentials'
import { createWorld, type WorldOptions } from './world'

/** The default export of a `*.service.ts` file. Adds routes outside the API: images, files, the simulated phone. */
export type Service = (app: Hono, sandbox: Sandbox) => void

const families = Object.values(
  import.meta.glob<Family>('./families/**/*.routes.ts', { eager: true, import: 'default' }),
)
const services = Object.values(import.meta.glob<Service>('./**/*.service.ts', { eager: true, import: 'default' }))

/** The REST server's base below the host. */
export const API_BASE = '/api/v2'

function createParts(options: WorldOptions) {
  const world = createWorld(options)
  const { clock, chat, notices } = world
  const sessions = createSessions(world)
  const sms = createSms(clock)
  // Subscribed after seeding, so that seeded events are not pushed.
  notices.listen(chat.notify)
  return {
    world,
    sessions,
    sms,
    logins: createLogins(world, sessions, sms),
    storage: createStorage(clock),
    credentials: createCredentials(clock),
    payments: createPayments(),
    reports: createReports(),
    faults: createFaults(),
  }
}

/** The context passed to families and services. */
export type Sandbox = ReturnType<typeof createParts>

export function createSandbox(options: WorldOptions = {}) {
  const sandbox = createParts(options)
  const { world, sessions, faults } = sandbox

  const api = new Hono()
  api.use(limitBody)
  api.use(async (c, next) => {
    await next()
    const fresh = sessions.renewed(c.req.header('authorization') ?? '')
    if (fresh) c.header('refresh_access_token', fresh)
  })
  addRoutes(api, families, sandbox)
  api.onError(errorHandler(200))

  const app = new Hono()
  // A build that is served elsewhere may use this sandbox too. Logins travel in a header, so no site gets one by this.
  for (const path of [`${API_BASE}/*`, '/res/*', '/im/files'])
    app.use(path, cors({ exposeHeaders: ['refresh_access_token', 'Date'] }))
  app.use(`${API_BASE}/*`, async (c, next) => {
    await next()
    c.header('Date', new Date(world.clock.now()).toUTCString())
  })
  app.use(`${API_BASE}/*`, compress())
  app.use('/sandbox/*', compress())
  for (const path of ['/cos/*', '/im/*', '/sandbox/*']) app.use(path, limitBody)
  // No fault may keep itself from being removed.
  app.use((c, next) =>
    c.req.path === '/sandbox/faults' ? next() : faults.apply(c, next, c.req.path.replace(API_BASE, '')),
  )
  app.use((_, next) => {
    world.clock.catchUp()
    return next()
  })
  app.route(API_BASE, api)
  app.onError(errorHandler(409))
  for (const service of services) service(app, sandbox)
  app.notFound(c => c.json({ code: 'not_found', message: '请求的信息不存在' }, 404))
  return { app, autoplay: createAutoplay(sandbox), ...sandbox }
}
