import { EventEmitter } from 'node:events'
import { join } from 'node:path'
import type { Plugin } from 'vite'
import type { attachSandbox } from '../sandbox/node'

type Answer = Parameters<Parameters<typeof attachSandbox>[0]['use']>[0]

const PAUSE = 300

/** `npm run dev` answers the app's calls in the same process. When the services' sources change, their world begins anew. */
export const sandboxServer = (): Plugin => ({
  name: 'sandbox-server',
  apply: 'serve',
  async configureServer(server) {
    if (process.env.VITEST) return
    let answer: Answer
    let sockets: EventEmitter
    let detach = () => {}

    async function start() {
      const node = (await server.ssrLoadModule('/sandbox/node.ts')) as { attachSandbox: typeof attachSandbox }
      detach()
      sockets = new EventEmitter()
      const attached = node.attachSandbox(
        {
          use: handler => {
            answer = handler
          },
        },
        sockets,
      )
      attached.sandbox.autoplay.start()
      detach = attached.detach
    }
    await start()
    server.middlewares.use((req, res, next) => answer(req, res, next))
    server.httpServer?.on('upgrade', (...event) => sockets.emit('upgrade', ...event))

    const sources = join(server.config.root, 'sandbox/')
    let pause: NodeJS.Timeout | undefined
    server.watcher.on('all', (_, path) => {
      if (!path.startsWith(sources) || path.endsWith('.test.ts')) return
      clearTimeout(pause)
      pause = setTimeout(() => start().catch((error: unknown) => console.error(error)), PAUSE)
    })
  },
  transformIndexHtml: () => [
    { tag: 'script', attrs: { defer: true, src: '/sandbox/phone/phone.js' }, injectTo: 'head-prepend' },
  ],
})
