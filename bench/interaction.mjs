import { median } from './median.mjs'
import { openingTime } from './chatMeasures.mjs'
import { inMinimalPages } from './minimalPage.mjs'

/** @typedef {import('./lab.mjs').Phone} Phone */

const CARD = '[data-post-id]'

/** Opens and closes fifty posts: how many times the heap after twenty of them it takes up in the end. */
export async function heapGrowth(/** @type {Phone} */ { page, top, tools, open }) {
  await page.emulateMedia({ reducedMotion: 'reduce' }) // no slides to wait for
  await open('/')
  const heap = []
  for (let count = 1; count <= 50; count++) {
    await top.locator(CARD).filter({ visible: true }).first().tap()
    await page.waitForURL(/pagesPost/)
    await top.locator('.scroller > :not(.page-loading)').first().waitFor()
    await page.goBack()
    await top.locator(CARD).first().waitFor()
    if (count !== 20 && count !== 50) continue // the first ones compile code
    await page.waitForTimeout(1000)
    for (let times = 0; times < 3; times++) await tools.send('HeapProfiler.collectGarbage')
    heap.push((await tools.send('Runtime.getHeapUsage')).usedSize)
  }
  return heap[1] / heap[0]
}

/** In which frame after the tap a like shows. */
export async function likeLatency(/** @type {Phone} */ { top, open, slowDown }) {
  await open('/')
  const button = top.getByRole('button', { name: '点赞' }).first()
  await button.scrollIntoViewIfNeeded()
  await slowDown(4)
  const counting = await button.evaluateHandle(one => {
    const before = one.ariaPressed
    const tapped = new Promise(done => addEventListener('click', done, { capture: true, once: true }))
    const frames = tapped.then(async () => {
      let count = 0
      do await new Promise(requestAnimationFrame)
      while (++count < 100 && one.ariaPressed === before)
      return count
    })
    return { frames }
  })
  await button.tap()
  return counting.evaluate(({ frames }) => frames)
}

/** How many times as long one chat takes to open as another. @param {Phone} phone @param {string} long @param {string} short */
export async function openingRatio({ context, origin }, long, short) {
  const ratios = []
  for (let run = 0; run <= 5; run++) {
    const times = []
    for (const address of [short, long]) {
      const page = await context.newPage()
      times.push(await openingTime(page, origin + address))
      await page.close()
    }
    ratios.push(times[1] / times[0])
  }
  return median(ratios.slice(1))
}

/** Types into the middle of a post of 3,000 characters with five topics: the processor time of a key. */
export async function typing(/** @type {Phone} */ phone) {
  const { page, open } = phone
  await open('/pagesPost/releasePage')
  const body = page.getByLabel('正文')
  for (let topic = 0; topic < 5; topic++) {
    await body.focus()
    await page.keyboard.insertText(`${'今天和队友一起打到了最后一关，'.repeat(3)}gg\n`.repeat(12))
    await page.keyboard.type('#')
    await page.locator('.topic-row').nth(topic).tap()
    await page.locator('.sub-window').waitFor({ state: 'detached' })
  }
  await body.evaluate(field => field.setSelectionRange(1500, 1500))
  const time = await inMinimalPages(phone, async () => {
    await page.evaluate(() => console.timeStamp('start'))
    await page.keyboard.type('abcd '.repeat(4), { delay: 50 })
    await page.evaluate(() => console.timeStamp('end'))
  })
  return time / 20
}
