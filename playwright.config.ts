import { defineConfig } from '@playwright/test'
import { iphoneAgent, launchOptions, phoneOptions } from './scripts/phone.mjs'

// One output folder per run, shared by its workers, so that parallel runs keep their traces.
process.env.TEST_RUN ??= String(process.pid)

export default defineConfig({
  testDir: 'tests',
  outputDir: `.cache/browser-tests/${process.env.TEST_RUN}`,
  globalSetup: './tests/build.ts',
  fullyParallel: true,
  workers: '75%', // of the cores; the default of half leaves a third of the time unused
  forbidOnly: !!process.env.CI,
  timeout: 60_000, // on a busy machine a step can take seconds
  retries: 1, // only the retry records a trace, which is slow
  failOnFlakyTests: true, // the retry is for the trace, not for a second chance
  expect: { timeout: 20_000 },
  reporter: process.stdout.isTTY ? 'list' : 'dot',
  use: { ...phoneOptions, launchOptions, trace: 'on-first-retry' },
  projects: [
    { name: 'phone' },
    // The chat, and the tests with "@iphone" in their title.
    { name: 'iphone', grep: /chat\/|@iphone/, use: { userAgent: iphoneAgent } },
  ],
})
