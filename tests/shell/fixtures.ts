import { test as base } from '../fixtures'

interface Shell {
  /** What the pages were told since the last question, "show /page/plain?n=1"; only lines like the given one. */
  told: (like?: RegExp) => Promise<string[]>
  /** The addresses of the open pages, oldest first. */
  stack: () => Promise<string[]>
}

/** Tests of the shell open a small app of pages of its own: tests/shell/app. */
export const test = base.extend<Shell>({
  build: process.env.BUILT_SHELL_TESTS,
  told: ({ page }, use) =>
    use(async (like = /./) => (await page.evaluate(() => window.test.log.splice(0))).filter(line => like.test(line))),
  stack: ({ page }, use) => use(() => page.evaluate(() => window.test.stack.map(({ url }) => url))),
})
export { expect } from '@playwright/test'
