import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { run, Trouble } from './steps.mjs'

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'].map(name =>
  process.platform === 'win32' ? `${name}.exe` : name,
)

/** Chromium as the setting CHROMIUM names it, else from PATH. */
export function findChromium() {
  if (process.env.CHROMIUM) return process.env.CHROMIUM
  const folders = (process.env.PATH || '').split(delimiter).filter(Boolean)
  return names.flatMap(name => folders.map(folder => join(folder, name))).find(path => existsSync(path))
}

/** The browser that tests run in; on a machine that may install it, it comes by itself. */
export async function bringChromium() {
  const found = findChromium()
  if (found && existsSync(found)) return found
  if (found) throw new Trouble(`The setting CHROMIUM names ${found}, which is not there.`)
  const mayInstall = process.getuid?.() === 0 && existsSync('/etc/debian_version')
  if (!mayInstall)
    throw new Trouble(
      'The browser tests need Chromium: install it (Debian: the packages chromium and fonts-noto-cjk), or name its program in the setting CHROMIUM.',
    )
  console.log('Installing Chromium ...')
  const quiet = { quiet: true, env: { DEBIAN_FRONTEND: 'noninteractive' } }
  for (const args of [['update'], ['install', '--yes', '--no-install-recommends', 'chromium', 'fonts-noto-cjk']]) {
    const { code, output } = await run('apt-get', args, quiet)
    if (code) throw new Trouble(`Chromium could not be installed: ${output.trim().split('\n').pop()}`)
  }
  return findChromium()
}
