/** @typedef {import('./lab.mjs').Phone} Phone */

const RUNS = 7
const DRAWINGS = 50

/** What the app is compared with, so that limits hold on every machine: twenty cards, drawn by a few lines of script. */
export const minimalPage = `<!doctype html><meta charset=utf-8><meta name=viewport content="width=device-width">
<style>
  div { margin: 8px; padding: 12px; border-radius: 12px; background: #fff; box-shadow: 0 2px 8px #0001 }
  i { display: inline-block; width: 100px; height: 100px; background: #fbd11e }
</style>
<body><script>
  function draw() {
    document.body.textContent = ''
    for (let n = 0; n < 20; n++) {
      const card = document.createElement('div')
      card.innerHTML = '<b>Name ' + n + '</b><h3>Title ' + n + '</h3><p>' + 'Some text to read. '.repeat(6) + '</p><i></i> <i></i> <i></i>'
      document.body.append(card)
    }
    return document.body.offsetHeight // lays them out
  }
  draw()
  window.isDrawn = true
</script>`

/** The processor time, in ms, of drawing the minimal page in a frame above the app. @param {Phone} phone */
const minimalTime = async ({ page, processorTime }) => {
  const time = await processorTime(() =>
    page.evaluate(
      async ([html, count]) => {
        const frame = document.createElement('iframe')
        frame.srcdoc = html
        document.body.append(frame)
        await new Promise(done => (frame.onload = done))
        console.timeStamp('start')
        for (let drawn = 0; drawn < count; drawn++) frame.contentWindow.draw()
        console.timeStamp('end')
        frame.remove()
      },
      [minimalPage, DRAWINGS],
    ),
  )
  return time / DRAWINGS
}

/**
 * How many times the processor time of drawing a minimal page some work takes. Other programs only add to it, so the
 * fastest run of each counts.
 * @param {Phone} phone @param {() => Promise<unknown>} work
 */
export async function inMinimalPages(phone, work) {
  const times = []
  const minimal = []
  for (let run = 0; run < RUNS; run++) {
    times.push(await phone.processorTime(work))
    minimal.push(await minimalTime(phone))
  }
  return Math.min(...times.slice(1)) / Math.min(...minimal) // the first one loads code
}
