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

/** The path in the CHROMIUM variable, else the first match on PATH. */
export const findChromium = () => process.env.CHROMIUM || findProgram(...names)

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

/** Finds Chromium, or installs it when running as root on Debian. */
export async function ensureChromium() {
  const found = findChromium()
  if (found && existsSync(found)) return found
  if (found) throw new UserError(`CHROMIUM is set to ${found}, which does not exist.`)
  if (!mayInstall())
    throw new UserError(
      'The browser tests need Chromium: install it (Debian: the packages chromium and fonts-noto-cjk), or set CHROMIUM to its path.',
    )
  await install('Chromium', 'chromium', 'fonts-noto-cjk')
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
