import { bringChromium } from './browser.mjs'
import { installPackages } from './install.mjs'
import { main, run } from './steps.mjs'

const quick = { 'type check': 'check', lint: 'lint', format: 'format:check', 'unit tests': 'unit' }

/** Everything that must hold: first what needs no browser, side by side, then the app in one. */
await main(async () => {
  await installPackages()
  const failed = []
  const chromium = bringChromium()
  chromium.catch(() => {}) // heard below, after the others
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
  process.exitCode = failed.length ? 1 : 0
})
