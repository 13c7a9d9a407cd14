import { test as base, expect, type BrowserContext } from '@playwright/test'
import { phoneOf, serve, watchProblems, type Server } from '../scripts/phone.mjs'

/** One user's phone: `page`, `top`, `open` and `loginAs`. */
export type Phone = Awaited<ReturnType<typeof phoneOf>>

interface ServerFixtures {
  /** The folder of the build to serve. */
  build: string
  /** A release server for this test alone. */
  server: Server
  /** That server's sandbox: `world`, `faults`, `sessions` ... */
  sandbox: Server['sandbox']
}

interface PhoneFixtures extends Omit<Phone, 'page'> {
  /** The first user's phone as a whole, for steps that take either user. */
  phone: Phone
  /** Logs this gamer in on a phone of their own, beside the first and on the same server. */
  secondUser: (nickName: string) => Promise<Phone>
  /** Page errors, reported errors and unknown API paths of all phones. Any that is left at the end fails the test. */
  problems: string[]
  /** For a test that provokes a problem on purpose: waits for it, and excuses those like it so far. */
  expectProblem: (like: RegExp) => Promise<void>
}

/** A round trip to each page, so that its pending events arrive before the check. */
const flush = (context: BrowserContext) => Promise.allSettled(context.pages().map(page => page.evaluate(() => {})))

/** For a test that brings its own browser. */
export const serverTest = base.extend<ServerFixtures>({
  build: [process.env.BUILT_APP!, { option: true }],
  server: async ({ build }, use) => {
    const server = await serve(build, process.env.BUILT_SANDBOX!)
    await use(server)
    await server.close()
  },
  sandbox: ({ server }, use) => use(server.sandbox),
  baseURL: ({ server }, use) => use(`http://127.0.0.1:${server.port}`),
})

export const test = serverTest.extend<PhoneFixtures>({
  phone: [async ({ page, sandbox }, use) => use(await phoneOf(page, sandbox)), { auto: true }],
  top: ({ phone }, use) => use(phone.top),
  open: ({ phone }, use) => use(phone.open),
  loginAs: ({ phone }, use) => use(phone.loginAs),
  secondUser: async ({ browser, sandbox, problems }, use, testInfo) => {
    testInfo.setTimeout(testInfo.timeout * 2) // two phones are twice the work
    const contexts: BrowserContext[] = []
    await use(async nickName => {
      const context = await browser.newContext() // inherits the test's options, `baseURL` among them
      contexts.push(context)
      watchProblems(context, problem => problems.push(`${nickName}: ${problem}`))
      const phone = await phoneOf(await context.newPage(), sandbox)
      await phone.loginAs(nickName)
      return phone
    })
    for (const context of contexts) await flush(context).then(() => context.close())
  },

  problems: [
    async ({ context }, use) => {
      const problems: string[] = []
      watchProblems(context, problem => problems.push(problem))
      await use(problems)
      await flush(context)
      expect(problems, 'page errors, reported errors and unknown API paths').toEqual([])
    },
    { auto: true },
  ],
  expectProblem: ({ problems }, use) =>
    use(async like => {
      await expect.poll(() => problems).toContainEqual(expect.stringMatching(like))
      problems.splice(0, Infinity, ...problems.filter(problem => !like.test(problem)))
    }),
})
export { expect }
