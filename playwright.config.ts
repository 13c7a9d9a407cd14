import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/browser.mjs'

// Runs side by side leave each other's traces alone; the workers of one run share its folder.
process.env.TEST_RUN ??= String(process.pid)

export default defineConfig({
  testDir: 'tests',
  outputDir: `.cache/browser-tests/${process.env.TEST_RUN}`,
  globalSetup: './tests/build.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  timeout: 30_000,
  retries: 1, // with a trace, which would slow down the others
  expect: { timeout: 5_000 },
  reporter: process.stdout.isTTY ? 'list' : 'dot',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    trace: 'on-first-retry',
    launchOptions: {
      executablePath: findChromium(),
      args: [
        '--disable-background-networking',
        '--disable-component-update',
        '--disable-sync',
        '--disable-quic',
        '--no-first-run',
      ],
    },
  },
})
