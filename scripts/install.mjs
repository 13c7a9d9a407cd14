import { existsSync, readFileSync } from 'node:fs'
import { argv, versions } from 'node:process'
import { pathToFileURL } from 'node:url'
import { at, main, run, Trouble } from './steps.mjs'

const OLDEST = [20, 19]

function checkNode() {
  const [major, minor] = versions.node.split('.').map(Number)
  if (major < OLDEST[0] || (major === OLDEST[0] && minor < OLDEST[1])) {
    throw new Trouble(`Veltorix needs Node.js ${OLDEST.join('.')} or newer; this is ${versions.node}.`)
  }
}

/** Whether node_modules holds what the lock file asks for. npm leaves its own list of what it installed there. */
function upToDate() {
  if (!existsSync(at('node_modules/.package-lock.json'))) return false
  const packages = file => JSON.parse(readFileSync(at(file), 'utf8')).packages
  const installed = packages('node_modules/.package-lock.json')
  return Object.entries(packages('package-lock.json')).every(
    ([path, { version, optional, peer }]) =>
      path === '' || (installed[path] ? installed[path].version === version : optional || peer),
  )
}

/** Brings the npm packages when some are missing. */
export async function installPackages() {
  checkNode()
  if (upToDate()) return
  console.log('Installing packages ...')
  const { code, output } = await run('npm', ['ci', '--no-audit', '--no-fund'], { quiet: true })
  const [, reason = 'unknown reason'] = /npm error code (\S+)/.exec(output) || []
  if (code)
    throw new Trouble(`The packages could not be installed (${reason}): is the network there? "npm ci" tells more.`)
}

if (import.meta.url === pathToFileURL(argv[1] ?? '').href) await main(installPackages)
