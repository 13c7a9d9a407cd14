import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { run, UserError } from './steps.mjs'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'].map(name =>
  process.platform === 'win32' ? `${name}.exe` : name,
)

/** The path in the CHROMIUM variable, else the first match on PATH. */
export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH || '').split(delimiter).filter(Boolean)
  return names.flatMap(name => folders.map(folder => join(folder, name))).find(path => existsSync(path))
}

/** Finds Chromium, or installs it when running as root on Debian. */
export async function ensureChromium() {
  const found = findChromium()
  if (found && existsSync(found)) return found
  if (found) throw new UserError(`CHROMIUM is set to ${found}, which does not exist.`)
  const mayInstall = process.getuid?.() === 0 && existsSync('/etc/debian_version')
  if (!mayInstall)
    throw new UserError(
      'The browser tests need Chromium: install it (Debian: the packages chromium and fonts-noto-cjk), or set CHROMIUM to its path.',
    )
  console.log('Installing Chromium ...')
  const quiet = { quiet: true, env: { DEBIAN_FRONTEND: 'noninteractive' } }
  for (const args of [['update'], ['install', '--yes', '--no-install-recommends', 'chromium', 'fonts-noto-cjk']]) {
    const { code, output } = await run('apt-get', args, quiet)
    if (code) throw new UserError(`Chromium could not be installed: ${output.trim().split('\n').pop()}`)
  }
  return findChromium()
}
