import { test as base, type Locator } from '@playwright/test'
import type { startServer } from '../sandbox/main'

type Server = Awaited<ReturnType<typeof startServer>>

interface Fixtures {
  /** The folder of the app that the server gives. */
  build: string
  /** A release server for this test alone. */
  server: Server
  /** What stands behind that server: `world`, `faults`, `sessions` ... */
  sandbox: Server['sandbox']
  /** The page on top; one that is still sliding away doesn't count. */
  top: Locator
  /** Opens an address of the app, without its splash, and waits until its page stands. */
  open: (address: string) => Promise<void>
  /** From the next opening on the app is used by this gamer; by the first one when none is named. */
  loginAs: (nickName?: string) => Promise<void>
}

export const test = base.extend<Fixtures>({
  build: [process.env.BUILT_APP!, { option: true }],
  server: async ({ build }, use) => {
    const sandbox = (await import(`file://${process.env.BUILT_SANDBOX}/main.js`)) as typeof import('../sandbox/main')
    const server = await sandbox.startServer({ app: build })
    await use(server)
    await server.close()
  },
  sandbox: ({ server }, use) => use(server.sandbox),
  baseURL: ({ server }, use) => use(`http://127.0.0.1:${server.port}`),
  page: async ({ page }, use) => {
    await page.addInitScript(() => sessionStorage.setItem('started', '1'))
    await use(page)
  },
  top: ({ page }, use) => use(page.locator('.frame.top:not(.page-leave-active)')),
  open: ({ page, top }, use) =>
    use(async address => {
      await page.goto(address)
      await top.locator('.scroller > *').first().waitFor({ state: 'attached' })
    }),
  loginAs: ({ context, sandbox }, use) =>
    use(async nickName => {
      const gamer = [...sandbox.world.gamers.values()].find(one => !nickName || one.nickName === nickName)
      if (!gamer) throw new Error(`Nobody is called ${nickName}`)
      const { accessToken, user } = sandbox.logins.finish(gamer)
      await context.addInitScript(
        ([token, info]) => {
          if (sessionStorage.getItem('logged in')) return
          sessionStorage.setItem('logged in', '1')
          localStorage.setItem('USER_TOKEN', token)
          localStorage.setItem('USER_INFO', info)
        },
        [JSON.stringify(accessToken), JSON.stringify(user)] as const,
      )
    }),
})
export { expect } from '@playwright/test'
