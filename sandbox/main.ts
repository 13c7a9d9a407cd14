import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { isChatSocket } from './chat/socket'
import { attachSandbox } from './node'
import { createSite } from './site'
import type { WorldOptions } from './world'

interface ServerOptions extends WorldOptions {
  /** 0 takes any free one. */
  port?: number
  host?: string
  /** The folder of the built app. */
  app?: string
}

/** The built app and all its services on one port. */
export async function startServer({ port = 0, host = '127.0.0.1', app = 'dist/app', ...world }: ServerOptions = {}) {
  const site = createSite(app)
  const server = createServer()
  const { sandbox, detach } = attachSandbox(
    { use: handle => server.on('request', (req, res) => handle(req, res, () => site(req, res))) },
    server,
    world,
  )
  // Nobody serves other sockets here. Left open, one that breaks would end the process.
  server.on('upgrade', (request, stream) => {
    if (!isChatSocket(request)) stream.destroy()
  })
  server.listen(port, host)
  try {
    await once(server, 'listening')
  } catch (error) {
    detach()
    if ((error as NodeJS.ErrnoException).code !== 'EADDRINUSE') throw error
    throw new Error(`Port ${port} is taken: something else is listening there.`, { cause: error })
  }
  return {
    port: (server.address() as AddressInfo).port,
    sandbox,
    async close() {
      detach()
      server.close()
      server.closeAllConnections()
      await once(server, 'close')
    },
  }
}
