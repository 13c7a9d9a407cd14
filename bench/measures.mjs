import { TOP } from './pageMeasures.mjs'

const CARD = '[data-post-id]'
const SCROLL_TIMEOUT = 90_000 // ms for one scroll through the posts, on a busy machine

/** ms from the start of loading until the first post is painted, and what was loaded for it. */
export async function firstCard({ page, address }) {
  await page.addInitScript(card => {
    const check = () => {
      if (!document.querySelector(card)?.checkVisibility({ visibilityProperty: true }))
        return requestAnimationFrame(check)
      setTimeout(() => {
        const time = performance.now()
        const loaded = performance
          .getEntriesByType('resource')
          .filter(
            ({ name, responseEnd }) => /\.(js|css)$/.test(name) && !name.includes('/sandbox/') && responseEnd <= time,
          )
        window.firstCard = { time, bytes: loaded.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) }
      })
    }
    check()
  }, CARD)
  await page.goto(address, { waitUntil: 'commit' })
  return (await page.waitForFunction(() => window.firstCard, undefined, { timeout: 60_000 })).jsonValue()
}

async function openFeed({ page, address }) {
  await page.goto(address, { waitUntil: 'commit' })
  await page.locator(CARD).first().waitFor()
  await page.waitForTimeout(3000) // let the remaining startup work finish
}

/** Opens and closes pages by tapping: the heap size after five and after fifty. */
export async function heapAfterPages(phone) {
  const { page, tools } = phone
  await openFeed(phone)
  const heap = []
  for (let i = 1; i <= 50; i++) {
    await page.locator(`${TOP} ${CARD}:visible`).first().tap()
    await page.waitForURL(/pagesPost/)
    await page.waitForTimeout(300)
    await page.goBack()
    await page.waitForTimeout(400)
    if (i !== 5 && i !== 50) continue
    const tab = page.locator(`${TOP} .tabbar button`).first()
    await tab.tap() // to the top
    await page.waitForTimeout(1000)
    const result = page.waitForResponse(/pageQueryPosts/)
    await tab.tap() // a tap at the top reloads
    await result
    await page.waitForTimeout(2000)
    for (let times = 0; times < 3; times++) await tools.send('HeapProfiler.collectGarbage')
    heap.push((await tools.send('Runtime.getHeapUsage')).usedSize)
  }
  return heap
}

/** How many frames after the tap a like shows. */
export async function likeLatency(phone) {
  const { page } = phone
  await openFeed(phone)
  const button = page.getByRole('button', { name: '点赞' }).first()
  await button.scrollIntoViewIfNeeded()
  const result = button.evaluate(
    one =>
      new Promise(done => {
        const before = one.ariaPressed
        addEventListener(
          'click',
          () => {
            let frames = 0
            const check = () => {
              frames++
              if (one.ariaPressed !== before || frames > 200) done(frames)
              else requestAnimationFrame(check)
            }
            requestAnimationFrame(check)
          },
          { capture: true, once: true },
        )
      }),
  )
  await button.tap()
  return result
}

/** Scrolls through the posts and counts frames over 20 ms. Skips some screens between flicks to keep the run short. */
export async function scrollThrough(phone, { rows, columns }) {
  const { page } = phone
  await openFeed(phone)
  const switcher = page.getByRole('button', { name: '双列' })
  if (columns === 1 && (await switcher.count())) {
    await switcher.click()
    await page.waitForTimeout(2000)
  }
  return page.evaluate(
    async ({ card, rows, timeout }) => {
      let scroller = document.querySelector(card)
      while (!/auto|scroll/.test(getComputedStyle(scroller).overflowY)) scroller = scroller.parentElement
      const frame = () => new Promise(requestAnimationFrame)
      const seen = new Set()
      const found = { frames: 0, slow: 0, elements: 0 }
      const isAllThere = document.querySelectorAll(card).length >= rows // true for the bare page
      const end = performance.now() + timeout
      let waited = 0
      while (waited < 10 && performance.now() < end && (isAllThere || seen.size < rows)) {
        const from = scroller.scrollTop
        let last = await frame()
        for (let i = 0; i < 60; i++) {
          scroller.scrollTop += 60
          const now = await frame()
          found.frames++
          if (now - last > 20) found.slow++
          last = now
        }
        found.elements = Math.max(found.elements, document.querySelectorAll('*').length)
        for (let screen = 0; screen < 10; screen++) {
          for (const one of document.querySelectorAll(card)) seen.add(one.dataset.postId)
          scroller.scrollTop += scroller.clientHeight
          for (let i = 0; i < 4; i++) await frame()
        }
        waited = scroller.scrollTop === from ? waited + 1 : 0
      }
      return { ...found, rows: seen.size }
    },
    { card: CARD, rows, timeout: SCROLL_TIMEOUT },
  )
}
