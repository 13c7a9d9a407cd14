import { join } from 'node:path'
import type { Plugin } from 'vite'

const PAUSE = 300

/** `npm run dev` answers the app's calls in the same process, and begins anew when the services' sources change. */
export const sandboxServer = (): Plugin => ({
  name: 'sandbox-server',
  apply: 'serve',
  async configureServer(server) {
    if (process.env.VITEST) return
    const { attachSandbox } = await server.ssrLoadModule('/sandbox/node.ts') as typeof import('../sandbox/node')
    attachSandbox(server.middlewares, server.httpServer!)

    const sources = join(server.config.root, 'sandbox/')
    let restart: NodeJS.Timeout | undefined
    server.watcher.on('change', path => {
      if (!path.startsWith(sources) || path.endsWith('.test.ts')) return
      clearTimeout(restart)
      restart = setTimeout(() => server.restart(), PAUSE)
    })
  },
  transformIndexHtml: () => [{ tag: 'script', attrs: { defer: true, src: '/sandbox/phone/phone.js' }, injectTo: 'head-prepend' }],
})
