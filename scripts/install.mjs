import { existsSync, readFileSync } from 'node:fs'
import { argv, versions } from 'node:process'
import { pathToFileURL } from 'node:url'
import { at, main, run, UserError } from './steps.mjs'

const MIN_NODE_VERSION = [20, 19]

function checkNode() {
  const [major, minor] = versions.node.split('.').map(Number)
  if (major < MIN_NODE_VERSION[0] || (major === MIN_NODE_VERSION[0] && minor < MIN_NODE_VERSION[1])) {
    throw new UserError(`Veltorix needs Node.js ${MIN_NODE_VERSION.join('.')} or newer; this is ${versions.node}.`)
  }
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
