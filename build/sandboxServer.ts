import type { Plugin } from 'vite'

/** `npm run dev` answers the app's calls in the same process, and starts them anew when their sources change. */
export const sandboxServer = (): Plugin => ({
  name: 'sandbox-server',
  apply: 'serve',
  async configureServer(server) {
    if (process.env.VITEST) return
    const { attachSandbox } = await server.ssrLoadModule('/sandbox/node.ts') as typeof import('../sandbox/node')
    attachSandbox(server.middlewares, server.httpServer!)
  },
  transformIndexHtml: () => [{ tag: 'script', attrs: { defer: true, src: '/sandbox/phone/phone.js' }, injectTo: 'head-prepend' }],
})
