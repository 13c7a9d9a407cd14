// The app on an emulated phone: what the browser tests and `npm run look` share.
import { pathToFileURL } from 'node:url'
import { findChromium } from './browser.mjs'
import { UserError } from './steps.mjs'

/** @typedef {Awaited<ReturnType<typeof import('../sandbox/main').startServer>>} Server */

const disabledFeatures = [
  // Every window would preload its address bar's popups in processes of their own, which doubles the cost of a context.
  ...['WebUIOmniboxPopup', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup', 'SpareRendererForSitePerProcess'],
  // This list replaces Playwright's, so it repeats what matters of that.
  ...['AvoidUnnecessaryBeforeUnloadCheckSync', 'DestroyProfileOnBrowserClose', 'HttpsUpgrades', 'PaintHolding'],
  ...[
    'AimEnabled',
    'LensOverlay',
    'MediaRouter',
    'NetworkTimeServiceQuerying',
    'OptimizationHints',
    'PreconnectToSearch',
  ],
]

export const launchOptions = {
  executablePath: findChromium(),
  args: [
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-sync',
    '--disable-quic',
    '--no-first-run',
    '--use-fake-device-for-media-stream',
    `--disable-features=${disabledFeatures}`,
  ],
}

export const phoneOptions = {
  viewport: { width: 390, height: 844 },
  hasTouch: true,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
}

export const iphoneAgent =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 18_5 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/18.5 Mobile/15E148 Safari/604.1'

// Date texts carry no zone: the sandbox writes them and the app reads them as local times, so both must share one.
process.env.TZ = phoneOptions.timezoneId

/**
 * Serves a built app with a fresh sandbox, on a free port.
 * @param {string} app @param {string} sandbox the folders of their builds
 * @param {import('../sandbox/world').WorldOptions} [world]
 * @returns {Promise<Server>}
 */
export const serve = async (app, sandbox, world) =>
  (await import(pathToFileURL(`${sandbox}/main.js`).href)).startServer({ app, ...world })

/**
 * Logs a gamer in, the first one when none is named, and returns what the app would then keep in `localStorage`.
 * @param {Server['sandbox']} sandbox @param {string} [nickName]
 */
export function loginOf(sandbox, nickName) {
  const gamers = [...sandbox.world.gamers.values()]
  const gamer = gamers.find(one => !nickName || one.nickName === nickName)
  if (!gamer) throw new UserError(`Nobody is called ${nickName}. Try ${gamers.slice(0, 8).map(one => one.nickName)}.`)
  const { accessToken, user } = sandbox.logins.finish(gamer)
  return { USER_TOKEN: JSON.stringify(accessToken), USER_INFO: JSON.stringify(user) }
}

/** @param {import('@playwright/test').Page} page @param {Server['sandbox']} sandbox */
export async function phoneOf(page, sandbox) {
  await page.addInitScript(() => {
    // Init scripts also run in about:blank and in sandboxed frames, which have no storage.
    if (origin !== 'null') sessionStorage.setItem('started', '1')
  })
  const top = page.locator('.frame.top:not(.page-leave-active)')
  return {
    page,
    /** The page on top; one that is still sliding away doesn't count. */
    top,
    /** Opens an address of the app, without its splash, and waits until its page is rendered. @param {string} address */
    async open(address) {
      await page.goto(address)
      await top.locator('.scroller:not(:has(> .page-loading))').waitFor({ state: 'attached' })
    },
    /** From the next `open` on, this gamer is logged in; the first one when none is named. @param {string} [nickName] */
    async loginAs(nickName) {
      await page.context().addInitScript(
        login => {
          if (origin === 'null' || sessionStorage.getItem('logged in')) return
          sessionStorage.setItem('logged in', '1')
          Object.assign(localStorage, login)
        },
        loginOf(sandbox, nickName),
      )
    },
  }
}

/**
 * Reports what a user wouldn't see: uncaught errors, errors that the app reports, and requests that have no route.
 * @param {import('@playwright/test').BrowserContext} context @param {(problem: string) => void} onProblem
 */
export function watchProblems(context, onProblem) {
  context.on('weberror', event => onProblem(`page error: ${event.error().stack || event.error().message}`))
  context.on('request', request => {
    if (!request.url().endsWith('/visit/reportError')) return
    const { type, payload } = request.postDataJSON()
    onProblem(`reported ${type} error: ${payload}`)
  })
  context.on('response', response => {
    const { pathname } = new URL(response.url())
    if (response.status() === 404 && pathname.startsWith('/api/'))
      onProblem(`unknown API path: ${response.request().method()} ${pathname}`)
  })
}
