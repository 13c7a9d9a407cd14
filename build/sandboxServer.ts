import { EventEmitter } from 'node:events'
import { join } from 'node:path'
import type { Plugin } from 'vite'
import type { attachSandbox } from '../sandbox/node'

type Middleware = Parameters<Parameters<typeof attachSandbox>[0]['use']>[0]

const RESTART_DELAY = 300

/** Serves the sandbox inside `npm run dev`. When its sources change, it starts anew: only who is logged in stays. */
export const sandboxServer = (): Plugin => ({
  name: 'sandbox-server',
  apply: 'serve',
  async configureServer(server) {
    if (process.env.VITEST) return
    let middleware: Middleware
    let sockets: EventEmitter
    let running: ReturnType<typeof attachSandbox> | undefined

    async function start() {
      const node = (await server.ssrLoadModule('/sandbox/node.ts')) as { attachSandbox: typeof attachSandbox }
      running?.detach()
      sockets = new EventEmitter()
      const attached = node.attachSandbox(
        {
          use: handler => {
            middleware = handler
          },
        },
        sockets,
      )
      for (const [token, session] of running?.sandbox.sessions.all ?? [])
        attached.sandbox.sessions.all.set(token, session)
      attached.sandbox.autoplay.start()
      running = attached
    }
    await start()
    server.middlewares.use((req, res, next) => middleware(req, res, next))
    server.httpServer?.on('upgrade', (...event) => sockets.emit('upgrade', ...event))

    const sources = join(server.config.root, 'sandbox/')
    let restartTimer: NodeJS.Timeout | undefined
    server.watcher.on('all', (_, path) => {
      if (!path.startsWith(sources) || path.endsWith('.test.ts')) return
      clearTimeout(restartTimer)
      restartTimer = setTimeout(() => start().catch((error: unknown) => console.error(error)), RESTART_DELAY)
    })
  },
  transformIndexHtml: () => [
    { tag: 'script', attrs: { defer: true, src: '/sandbox/phone/phone.js' }, injectTo: 'head-prepend' },
  ],
})
