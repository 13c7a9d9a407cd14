import { existsSync, readFileSync } from 'node:fs'
import { argv, versions } from 'node:process'
import { pathToFileURL } from 'node:url'
import { at, main, root, run, UserError } from './steps.mjs'

/** What the build tools need. */
function checkNode() {
  const [major, minor] = versions.node.split('.').map(Number)
  const isSupported = (major === 20 && minor >= 19) || (major === 22 && minor >= 12) || major > 22
  if (!isSupported)
    throw new UserError(`Veltorix needs Node.js 20.19, 22.12 or newer, and not 21; this is ${versions.node}.`)
}

/** Vite and Node can't load every file from a folder with one of these characters in its path. */
function checkFolder() {
  const [character] = /[#?*]/.exec(root) ?? []
  if (character) throw new UserError(`Veltorix can't be built in a folder with "${character}" in its path: ${root}`)
}

/** Compares the lock file with npm's record of what is installed. */
function upToDate() {
  if (!existsSync(at('node_modules/.package-lock.json'))) return false
  const packages = file => JSON.parse(readFileSync(at(file), 'utf8')).packages
  const installed = packages('node_modules/.package-lock.json')
  return Object.entries(packages('package-lock.json')).every(
    ([path, { version, optional, peer }]) =>
      path === '' || (installed[path] ? installed[path].version === version : optional || peer),
  )
}

/** Installs the npm packages if any are missing or outdated. */
export async function installPackages() {
  checkNode()
  checkFolder()
  if (upToDate()) return
  console.log('Installing packages ...')
  const install = (...options) => run('npm', ['ci', '--no-audit', '--no-fund', ...options], { quiet: true })
  // Not asking the registry about packages that npm has in its cache saves half the time.
  let { code, output } = await install('--prefer-offline')
  if (output.includes('ETARGET')) ({ code, output } = await install()) // the cache didn't know a new version
  const [, reason = 'unknown reason'] = /npm error code (\S+)/.exec(output) || []
  if (code)
    throw new UserError(
      `The packages could not be installed (${reason}): check the network, or run "npm ci" for details.`,
    )
}

if (import.meta.url === pathToFileURL(argv[1] ?? '').href) await main(installPackages)
