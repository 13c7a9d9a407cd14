// npm run look -- /pagesMy/about [more addresses] [--as 阿柚] [--size 320x568] [--out folder]
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'
import { built } from './build.mjs'
import { launchOptions, phoneOf, phoneOptions, serve, watchProblems } from './phone.mjs'
import { at, main, UserError } from './steps.mjs'

/**
 * Builds and starts the app for a walk through its screens, and stops it afterwards:
 *
 *   await look(async ({ phone, sandbox }) => {
 *     const { open, top, shot } = await phone({ as: '阿柚', size: '320x568' })
 *     await open('/')
 *     await top.getByRole('tab', { name: '圈子' }).tap()
 *     await shot('circles')
 *   })
 */
export async function look(walk, { out = at('.cache/screens'), gallery = false } = {}) {
  const server = await serve(...(await Promise.all([built(gallery ? 'gallery' : 'app'), built('sandbox')])))
  const browser = await chromium.launch(launchOptions)

  async function phone({ as, size = '390x844' } = {}) {
    if (!/^\d+x\d+$/.test(size)) throw new UserError(`A size is given as 320x568, and not as ${size}.`)
    const [width, height] = size.split('x').map(Number)
    const baseURL = `http://127.0.0.1:${server.port}`
    const context = await browser.newContext({ ...phoneOptions, viewport: { width, height }, baseURL })
    context.setDefaultTimeout(10_000)
    watchProblems(context, console.error)
    const page = await context.newPage()
    const helpers = await phoneOf(page, server.sandbox)
    if (as) await helpers.loginAs(as)

    async function shot(name) {
      const path = join(out, `${name}-${size}.png`)
      await page.waitForTimeout(600) // for responses and pictures; a slow screen is waited for by the walk
      const picture = await page.screenshot({ path, animations: 'disabled' })
      console.log(path)
      return picture
    }
    return { ...helpers, shot }
  }

  try {
    await walk({ phone, sandbox: server.sandbox })
  } finally {
    await browser.close()
    await server.close()
  }
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? '').href) {
  await main(async () => {
    const text = { type: 'string' }
    const { values, positionals } = parseArgs({ options: { as: text, size: text, out: text }, allowPositionals: true })
    const addresses = (positionals.length ? positionals : ['/']).map(address => address.replace(/^\/?/, '/'))
    const walk = async ({ phone }) => {
      const { open, shot } = await phone(values)
      for (const address of addresses) {
        await open(address)
        await shot(address.slice(1).replace(/[^\p{L}\d]+/gu, '-') || 'home')
      }
    }
    await look(walk, { out: values.out, gallery: addresses.some(address => address.startsWith('/dev')) })
  })
}
