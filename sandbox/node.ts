import type { EventEmitter } from 'node:events'
import type { IncomingMessage, ServerResponse } from 'node:http'
import { getRequestListener } from '@hono/node-server'
import { createSandbox } from './app'
import { attachChat } from './chat/socket'
import type { WorldOptions } from './world'

interface Middlewares {
  use(handler: (req: IncomingMessage, res: ServerResponse, next: () => void) => void): unknown
}

/** Mounts the sandbox in front of a server's other handlers. */
export function attachSandbox(middlewares: Middlewares, server: EventEmitter, options?: WorldOptions) {
  const { app, ...sandbox } = createSandbox(options)
  const handle = getRequestListener(app.fetch, { overrideGlobalObjects: false })
  middlewares.use((req, res, next) => {
    if (/^\/(api|res|cos|im|act|sandbox)\//.test(req.url ?? '')) void handle(req, res)
    else next()
  })
  const sockets = attachChat(server, sandbox.world.chat)
  return {
    sandbox,
    /** Stops the timers and sockets that would keep the server open. */
    detach() {
      sandbox.autoplay.stop()
      sandbox.world.clock.stop()
      for (const socket of sockets.clients) socket.terminate()
      sockets.close()
    },
  }
}
