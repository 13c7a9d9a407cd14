import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { run, UserError } from './steps.mjs'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'].map(name =>
  process.platform === 'win32' ? `${name}.exe` : name,
)

/** The first of these programs on PATH. */
function findProgram(...programs) {
  const folders = (process.env.PATH || '').split(delimiter).filter(Boolean)
  return programs.flatMap(name => folders.map(folder => join(folder, name))).find(path => existsSync(path))
}

/** Where Chrome is installed on macOS and Windows, which don't put it on PATH. */
const usualPlaces = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  ...['PROGRAMFILES', 'PROGRAMFILES(X86)', 'LOCALAPPDATA']
    .flatMap(name => process.env[name] ?? [])
    .map(folder => join(folder, 'Google', 'Chrome', 'Application', 'chrome.exe')),
]

/** The path in the CHROMIUM variable, else an installed browser. Without any, Playwright starts its own. */
export const findChromium = () =>
  process.env.CHROMIUM || findProgram(...names) || usualPlaces.find(path => existsSync(path))

/** WebKit runs in a window, so it needs a screen, which Xvfb simulates. */
export const hasWebKit = () => !!findProgram('WebKitWebDriver') && !!findProgram('Xvfb')

const mayInstall = () => process.getuid?.() === 0 && existsSync('/etc/debian_version')

async function install(name, ...packages) {
  console.log(`Installing ${name} ...`)
  const quiet = { quiet: true, env: { DEBIAN_FRONTEND: 'noninteractive' } }
  for (const args of [['update'], ['install', '--yes', '--no-install-recommends', ...packages]]) {
    const { code, output } = await run('apt-get', args, quiet)
    if (code) throw new UserError(`${name} could not be installed: ${output.trim().split('\n').pop()}`)
  }
}

/** Playwright's own browser. If it is there already, this takes a moment. */
async function fetchChromium() {
  console.log("Looking for Playwright's own Chromium ...")
  const { code, output } = await run('npx', ['playwright', 'install', 'chromium'], { quiet: true })
  if (!code) return
  const reason = output.trim().split('\n').pop()
  throw new UserError(
    `The browser tests need Chrome or Chromium. Install one, or set CHROMIUM to its path. Playwright's own could not be fetched: ${reason}`,
  )
}

/** Finds Chromium, installs it when running as root on Debian, or fetches Playwright's own, which needs no path. */
export async function ensureChromium() {
  const found = findChromium()
  if (found && existsSync(found)) return found
  if (found) throw new UserError(`CHROMIUM is set to ${found}, which does not exist.`)
  if (mayInstall()) await install('Chromium', 'chromium', 'fonts-noto-cjk')
  else await fetchChromium()
  return findChromium()
}

/** Chromium and WebKit, for the tests. Where WebKit can't be had, its tests are skipped. Returns the path of Chromium. */
export async function ensureBrowsers() {
  const chromium = await ensureChromium()
  try {
    if (!hasWebKit() && !mayInstall()) throw new UserError('install the packages webkit2gtk-driver and xvfb (Debian).')
    if (!hasWebKit()) await install('WebKit', 'webkit2gtk-driver', 'xvfb')
  } catch (error) {
    console.log(`The tests in WebKit are skipped: ${error.message}`)
  }
  return chromium
}
