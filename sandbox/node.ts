import type { EventEmitter } from 'node:events'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import { createSandbox } from './app'

type Next = () => void
interface Middlewares { use(handler: (req: IncomingMessage, res: ServerResponse, next: Next) => void): unknown }

/** Puts the services in front of whatever else a server answers. */
export function attachSandbox(middlewares: Middlewares, _server: EventEmitter) {
  const { app } = createSandbox()
  const answer = getRequestListener(app.fetch, { overrideGlobalObjects: false })
  middlewares.use((req, res, next) => {
    if (/^\/(api|res|cos|sandbox)\//.test(req.url ?? '')) void answer(req, res)
    else next()
  })
}
