import { readdirSync } from 'node:fs'
import { ensureBrowsers } from './browser.mjs'
import { installPackages } from './install.mjs'
import { at, main, run, UserError } from './steps.mjs'

const quick = {
  'type check': 'check',
  lint: 'lint',
  format: 'format:check',
  'unit tests': 'unit',
  'oldest phones': 'baseline', // builds the app, which the browser tests then find
}

/** Runs the checks that need no browser in parallel, then the browser tests. */
async function testAll() {
  const failed = []
  const chromium = ensureBrowsers()
  chromium.catch(() => {}) // awaited below
  const colour = process.stdout.isTTY ? { FORCE_COLOR: '1' } : { NO_COLOR: '1' }
  const running = Object.entries(quick).map(([name, script]) => [
    name,
    run('npm', ['run', '--silent', script], { quiet: true, env: colour }),
  ])
  for (const [name, work] of running) {
    const { code, output } = await work
    console.log(`${code ? '✗' : '✓'} ${name}\n${output}`)
    if (code) failed.push(name)
  }
  const { code } = await run('npm', ['run', '--silent', 'browser'], { env: { CHROMIUM: await chromium } })
  if (code) failed.push('browser tests')
  if (failed.length) console.error(`\nFailed: ${failed.join(', ')}.`)
  return !failed.length
}

/** `npm test -- login`: only the unit and browser tests with one of the words in their path. */
async function testArea(words, browserFlags) {
  const files = ['src', 'shell', 'sandbox', 'build', 'tests']
    .flatMap(root => readdirSync(at(root), { recursive: true }).map(file => `${root}/${file.replaceAll('\\', '/')}`))
    .filter(file => words.some(word => file.toLowerCase().includes(word.toLowerCase())))
  const unit = files.filter(file => file.endsWith('.test.ts'))
  const browser = files.filter(file => file.endsWith('.spec.ts'))
  if (!unit.length && !browser.length) throw new UserError(`No test has "${words.join('" or "')}" in its path.`)
  const results = []
  if (unit.length) results.push(await run('npm', ['run', '--silent', 'unit', '--', ...unit]))
  if (browser.length) {
    const env = { CHROMIUM: await ensureBrowsers() }
    results.push(await run('npm', ['run', '--silent', 'browser', '--', ...browser, ...browserFlags], { env }))
  }
  return results.every(({ code }) => !code)
}

await main(async () => {
  await installPackages()
  const args = process.argv.slice(2)
  const words = args.filter(arg => !arg.startsWith('-'))
  const flags = args.filter(arg => arg.startsWith('-'))
  const passed = await (words.length ? testArea(words, flags) : testAll())
  process.exitCode = passed ? 0 : 1
})
