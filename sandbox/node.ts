import type { EventEmitter } from 'node:events'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import { createSandbox } from './app'
import { attachChat } from './chat/socket'
import type { WorldOptions } from './world'

interface Middlewares {
  use(handler: (req: IncomingMessage, res: ServerResponse, next: () => void) => void): unknown
}

/** Puts the services in front of whatever else a server answers. */
export function attachSandbox(middlewares: Middlewares, server: EventEmitter, options?: WorldOptions) {
  const { app, ...sandbox } = createSandbox(options)
  const answer = getRequestListener(app.fetch, { overrideGlobalObjects: false })
  middlewares.use((req, res, next) => {
    if (/^\/(api|res|cos|im|sandbox)\//.test(req.url ?? '')) void answer(req, res)
    else next()
  })
  const sockets = attachChat(server, sandbox.world.chat)
  return {
    sandbox,
    /** Ends what a closing server would wait for. */
    detach() {
      sandbox.autoplay.stop()
      sandbox.world.clock.stop()
      for (const socket of sockets.clients) socket.terminate()
      sockets.close()
    },
  }
}
