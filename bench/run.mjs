// npm run bench [-- words]: measures the app on an emulated phone, and exits with 1 when a measure misses its limit.
// What takes time is compared with a minimal page in the same browser, so the limits hold on slow and fast machines.
// With words, it takes all measures that have one of them in their name: npm run bench -- pages "a long post"
import { availableParallelism, loadavg } from 'node:os'
import { ensureChromium } from '../scripts/browser.mjs'
import { installPackages } from '../scripts/install.mjs'
import { main, UserError } from '../scripts/steps.mjs'

const RUNS = 4

await main(async () => {
  await installPackages()
  await ensureChromium()
  const { measures } = await import('./measures.mjs')
  const { openLab } = await import('./lab.mjs')
  const words = process.argv.slice(2)
  const chosen = measures.filter(({ name, isExtra }) =>
    words.length ? words.some(word => name.includes(word)) : !isExtra,
  )
  if (!chosen.length)
    throw new UserError(`No measure is called so. There are:\n${measures.map(({ name }) => name).join('\n')}`)

  const lab = await openLab()
  if (loadavg()[0] > availableParallelism() / 2) console.log('This machine is busy: the figures will be too high.')
  let missed = 0
  for (const { name, limit, measure, ...options } of chosen) {
    let found
    // A moment in which the machine is busy with something else spoils one run. A slower app is slow in each.
    for (let run = 0; run < RUNS && !(found <= limit); run++)
      found = await lab.onPhone(measure, options).catch(error => error)
    const isMet = found <= limit
    if (!isMet) missed++
    const figure =
      typeof found === 'number' ? String(Math.round(found * 100) / 100) : `failed: ${String(found).split('\n')[0]}`
    console.log(`${isMet ? '✓' : '✗'} ${name.padEnd(72)} ${figure.padStart(7)}   at most ${limit}`)
  }
  await lab.close()
  console.log(missed ? `\n${missed} of ${chosen.length} missed.` : `\nAll ${chosen.length} met.`)
  process.exit(missed ? 1 : 0) // also when a browser that crashed has left a server open
})
