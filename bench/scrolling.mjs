/** @typedef {import('./lab.mjs').Phone} Phone */

const FRAMES = 300
const STEP = 60 // px a frame: a quick flick
const BUDGET = 8 // ms of a frame that the main thread may take, of the 16 there are

/** What the browser's main thread runs while `work` does. @param {Phone} phone @param {() => Promise<unknown>} work */
async function mainThreadDuring({ tools }, work) {
  const events = []
  tools.on('Tracing.dataCollected', ({ value }) => events.push(...value))
  const includedCategories = ['devtools.timeline', 'disabled-by-default-devtools.timeline']
  await tools.send('Tracing.start', { transferMode: 'ReportEvents', traceConfig: { includedCategories } })
  await work()
  const complete = new Promise(done => tools.once('Tracing.tracingComplete', done))
  await tools.send('Tracing.end')
  await complete
  const { pid, tid } = events.find(({ name }) => name === 'FireAnimationFrame')
  return events.filter(event => event.pid === pid && event.tid === tid).sort((a, b) => a.ts - b.ts)
}

/**
 * The processor time, in ms, that the main thread spends on each frame: its tasks from one frame's scripts to the next
 * one's. Time in which it waits, for the display or for a processor that is busy with other work, doesn't count.
 */
function frameTimes(events) {
  const times = []
  const tasks = events.filter(({ name }) => name === 'RunTask')
  const starts = events.filter(({ name }) => name === 'FireAnimationFrame').map(({ ts }) => ts)
  for (const { ts, dur, tdur = 0 } of tasks) {
    if (starts[0] < ts + dur) {
      times.push(0)
      while (starts[0] < ts + dur) starts.shift()
    }
    if (times.length) times[times.length - 1] += tdur / 1000
  }
  return times
}

/** Flicks down a list: how many of 100 frames keep the main thread too long. @param {Phone} phone @param {string} row */
export async function slowFrames(phone, row) {
  const shown = phone.top.locator(row).filter({ visible: true })
  await shown.first().waitFor()
  await phone.page.waitForTimeout(1500) // let the remaining startup work finish
  const events = await mainThreadDuring(phone, () =>
    shown.first().evaluate(
      async (one, { frames, step }) => {
        let scroller = one
        while (!/auto|scroll/.test(getComputedStyle(scroller).overflowY)) scroller = scroller.parentElement
        const direction = scroller.scrollTop > 0 ? -1 : 1 // a chat opens at its end
        for (let frame = 0; frame < frames; frame++) {
          await new Promise(requestAnimationFrame)
          scroller.scrollTop += direction * step
        }
      },
      { frames: FRAMES, step: STEP },
    ),
  )
  const times = frameTimes(events)
  return (times.filter(time => time > BUDGET).length / times.length) * 100
}
