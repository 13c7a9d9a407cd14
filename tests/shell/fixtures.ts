import { test as base } from '../fixtures'

interface Shell {
  /** The hook calls since the last read ("show /page/plain?n=1"), filtered by `like`. */
  hookCalls: (like?: RegExp) => Promise<string[]>
  /** The addresses of the open pages, oldest first. */
  stack: () => Promise<string[]>
}

/** Tests of the shell open a small app of pages of its own: tests/shell/app. */
export const test = base.extend<Shell>({
  build: process.env.BUILT_SHELL_TESTS,
  hookCalls: ({ page }, use) =>
    use(async (like = /./) => (await page.evaluate(() => window.test.log.splice(0))).filter(line => like.test(line))),
  stack: ({ page }, use) => use(() => page.evaluate(() => window.test.stack.map(({ url }) => url))),
})
export { expect } from '@playwright/test'
