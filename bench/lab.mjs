import { chromium } from '@playwright/test'
import { built } from '../scripts/build.mjs'
import { launchOptions, phoneOf, phoneOptions, serve } from '../scripts/phone.mjs'

/** @typedef {Awaited<ReturnType<typeof preparePhone>>} Phone */

/** @param {import('@playwright/test').BrowserContext} context @param {import('../scripts/phone.mjs').Server} server */
async function preparePhone(context, { sandbox, port }, as) {
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  const phone = await phoneOf(page, sandbox)
  if (as) await phone.loginAs(as)
  const stamps = {}
  tools.on('Performance.metrics', ({ title, metrics }) => {
    stamps[title] = metrics.find(({ name }) => name === 'TaskDuration').value * 1000
  })
  await tools.send('Performance.enable', { timeDomain: 'threadTicks' })
  return {
    ...phone,
    context,
    sandbox,
    tools,
    origin: `http://127.0.0.1:${port}`,
    /** From now on the processor is this many times slower. @param {number} rate */
    slowDown: rate => tools.send('Emulation.setCPUThrottlingRate', { rate }),
    /**
     * The processor time, in ms, that the page's main thread spends from `console.timeStamp('start')` to
     * `console.timeStamp('end')`. Waiting for the display, a timer or an answer takes none.
     * @param {() => Promise<unknown>} work
     */
    async processorTime(work) {
      await work()
      await tools.send('Performance.getMetrics') // its answer comes after both events
      return stamps.end - stamps.start
    },
  }
}

/** The browser and the builds that all measures share. */
export async function openLab() {
  const [app, sandbox] = await Promise.all([built('app'), built('sandbox')])
  const browser = await chromium.launch(launchOptions)
  return {
    /** Runs a measure on a fresh phone with a world of its own. `as` names the gamer who is logged in. */
    async onPhone(measure, { as, world }) {
      const server = await serve(app, sandbox, world)
      const context = await browser.newContext({
        ...phoneOptions,
        baseURL: `http://127.0.0.1:${server.port}`,
        deviceScaleFactor: 2,
        isMobile: true,
        serviceWorkers: 'block',
      })
      try {
        return await measure(await preparePhone(context, server, as))
      } finally {
        await context.close()
        await server.close()
      }
    },
    close: () => browser.close(),
  }
}
