// What is measured of the chat, by the benchmark and by its browser tests.
/** @typedef {import('@playwright/test').Page} Page */
/** @typedef {import('../scripts/phone.mjs').Server['sandbox']} Sandbox */

const LIST = '.frame.top #messageScrollList'

/** @param {string} conversationID */
export const chatAddress = conversationID =>
  `/pagesIm/TUIKit/components/TUIChat/index?conversationID=${encodeURIComponent(conversationID)}`

/** @param {Sandbox} sandbox @param {string} nickName */
export const chatUserOf = ({ world }, nickName) =>
  `ZAVADIZA${[...world.gamers.values()].find(gamer => gamer.nickName === nickName)?.gamerId}`

/**
 * Fills the chat of two gamers with texts of many lengths and some pictures. The texts begin with "#<index> ".
 * @param {Sandbox} sandbox @param {string} nickName @param {string} partnerName @param {number} count
 */
export function fillChat(sandbox, nickName, partnerName, count) {
  const { chat } = sandbox.world
  const [me, partner] = [chatUserOf(sandbox, nickName), chatUserOf(sandbox, partnerName)]
  const room = chat.room(me, `C2C${partner}`)
  for (let left = count - 1; left >= 0; left--) {
    const index = count - 1 - left
    const picture = { URL: `gen/photo/${left}_w900_h600.svg`, Width: 900, Height: 600 }
    /** @type {import('../src/api/chat').MessageContent} */
    const content =
      left % 10 === 5
        ? { type: 'TIMImageElem', payload: { ImageInfoArray: [picture] } }
        : { type: 'TIMTextElem', payload: { text: `#${index} ${'今晚一起上分吗？'.repeat(1 + ((left * 7) % 6))}` } }
    chat.post(room, left % 3 ? partner : me, content, { time: chat.now() - left * 90 })
  }
  return { address: chatAddress(`C2C${partner}`), room }
}

/** Scrolls up by a distance, and waits until scrolling has stopped. @param {Page} page @param {number} distance */
export const scrollUp = (page, distance) =>
  page.locator(LIST).evaluate(async (list, distance) => {
    list.scrollTop -= distance
    for (let still = 0, last = ''; still < 15;) {
      await new Promise(requestAnimationFrame)
      const now = `${list.scrollTop} ${list.scrollHeight}`
      still = now === last ? still + 1 : 0
      last = now
    }
  }, distance)

/**
 * The furthest, in px, that the message in the middle of the list moves in any painted frame while `change` runs.
 * @param {Page} page @param {() => Promise<unknown>} change @param {number} [scrollTop] where to scroll to first
 */
export async function driftDuring(page, change, scrollTop) {
  const watch = await page.locator(LIST).evaluateHandle((list, scrollTop) => {
    if (scrollTop !== undefined) list.scrollTop = scrollTop
    const bubbles = [...list.querySelectorAll('[id^="msg-bubble-"]')]
    const { id } = bubbles.find(one => one.getBoundingClientRect().bottom > innerHeight / 2) ?? { id: '' }
    const position = () => list.querySelector(`[id="${id}"]`)?.getBoundingClientRect().top ?? Infinity
    const start = position()
    const watch = { drift: 0, isOver: false }
    // A resize is reported last before the paint, after the list's own corrections.
    const probe = document.body.appendChild(document.createElement('div'))
    new ResizeObserver(() => {
      if (list.closest('.frame.top')) watch.drift = Math.max(watch.drift, Math.abs(position() - start))
    }).observe(probe)
    const tick = () => {
      probe.style.cssText = `position:fixed;height:1px;width:${probe.offsetWidth === 1 ? 2 : 1}px`
      if (watch.isOver) probe.remove()
      else requestAnimationFrame(tick)
    }
    tick()
    return watch
  }, scrollTop)
  await change()
  await scrollUp(page, 0)
  return watch.evaluate(watch => Object.assign(watch, { isOver: true }).drift)
}

/**
 * How far the message being read moves on each occasion. The chat needs more than 60 messages.
 * @param {Page} page @param {Sandbox} sandbox @param {ReturnType<typeof fillChat>} chat @param {string} origin
 */
export async function drifts(page, sandbox, { address, room }, origin = '') {
  const list = page.locator(LIST)
  let releasePictures = () => {}
  const pictures = new Promise(done => (releasePictures = () => done(undefined)))
  await page.route(/gen\/photo\//, route => pictures.then(() => route.continue()))
  await page.goto(origin + address, { waitUntil: 'commit' })
  await list.locator('.message-li').last().waitFor()
  await scrollUp(page, 0)

  const picture = await driftDuring(page, async () => {
    releasePictures()
    await page.waitForFunction(() => [...document.images].every(image => image.complete))
  })

  // To just short of where the next page is requested.
  for (let step = 0; step < 30; step++) {
    const distance = await list.evaluate(({ scrollTop }) => Math.min(scrollTop - 230, 150))
    if (distance < 1) break
    await scrollUp(page, distance)
  }
  const height = await list.evaluate(({ scrollHeight }) => scrollHeight)
  const hasGrown = (/** @type {[string, number]} */ [list, height]) =>
    (document.querySelector(list)?.scrollHeight ?? 0) > height + 500
  const history = await driftDuring(page, () => page.waitForFunction(hasGrown, [LIST, height]), 190)

  await scrollUp(page, 100)
  // The last row above the view, one that is cut off by its edge, and one that is fully visible.
  const [offScreen = '', cutOff = '', visible = ''] = await list.evaluate(list => {
    const rows = [...list.querySelectorAll('.message-li')]
    const above = rows.findLastIndex(row => row.getBoundingClientRect().bottom < list.getBoundingClientRect().top)
    return rows.slice(above).map(({ id }) => id)
  })
  const withdraw = async (/** @type {string} */ id) => {
    sandbox.world.chat.changeMessage(id.replace('tui-', ''), { isRevoked: true })
    await page.locator(`[id="${id}"] .revoked`).waitFor({ state: 'attached' })
  }
  const withdrawal = await driftDuring(page, async () => {
    await withdraw(offScreen)
    await withdraw(visible)
  })

  const comeBack = await driftDuring(page, async () => {
    await list
      .getByRole('button', { name: /的主页/ })
      .first()
      .dispatchEvent('click')
    const covered = page.locator('.frame.below #messageScrollList')
    await covered.waitFor({ state: 'attached' })
    await covered.waitFor({ state: 'hidden' }) // when the slide is over
    sandbox.world.chat.post(room, room.messages.at(-2)?.from ?? '', {
      type: 'TIMTextElem',
      payload: { text: '还在吗' },
    })
    await withdraw(cutOff)
    await page.goBack()
    await list.waitFor()
  })
  return { picture, history, withdrawal, comeBack }
}

/** In which frame after the send key a text can be seen in the list. @param {Page} page @param {string} text */
export async function framesUntilSent(page, text) {
  const editor = page.locator('.frame.top').getByPlaceholder('请输入消息')
  await editor.fill(text)
  const counting = await page.locator(LIST).evaluateHandle((list, text) => {
    const isShown = () => {
      const row = [...list.querySelectorAll('.message-li')].find(row => row.textContent.includes(text))
      const isInView = row && row.getBoundingClientRect().top < list.getBoundingClientRect().bottom
      return isInView && row.checkVisibility({ visibilityProperty: true })
    }
    const afterPaint = () => new Promise(done => requestAnimationFrame(() => setTimeout(done)))
    const pressed = new Promise(done => addEventListener('keydown', done, { capture: true, once: true }))
    const frames = pressed.then(async () => {
      let count = 0
      do await afterPaint()
      while (++count < 100 && !isShown())
      return count
    })
    return { frames }
  }, text)
  await editor.press('Enter')
  return counting.evaluate(({ frames }) => frames)
}

/** Scrolls back to a chat's first message. Returns the most elements that the document held. @param {Page} page */
export const readThrough = page =>
  page.locator(LIST).evaluate(async list => {
    let elements = 0
    // On iPhones, messages that have come are put above the view only when scrolling has stopped for 150 ms.
    for (let still = 0; still < 15; still++) {
      if (list.scrollTop > 0 || list.querySelector('.top-line')?.textContent) still = 0
      list.scrollTop -= list.clientHeight
      await new Promise(requestAnimationFrame)
      elements = Math.max(elements, document.querySelectorAll('*').length)
    }
    return elements
  })

/** ms from a chat page's first render until its last message is painted. @param {Page} page @param {string} url */
export async function openingTime(page, url) {
  await page.addInitScript(list => {
    let start = 0
    const look = () => {
      if (document.querySelector(list)) start ||= performance.now()
      const row = [...document.querySelectorAll(`${list} .message-li`)].at(-1)
      const isShown =
        row?.checkVisibility({ visibilityProperty: true }) && row.getBoundingClientRect().top < innerHeight
      if (isShown) setTimeout(() => performance.measure('chat', { start }))
      else requestAnimationFrame(look)
    }
    look()
  }, LIST)
  await page.goto(url, { waitUntil: 'commit' })
  const time = await page.waitForFunction(() => performance.getEntriesByName('chat')[0]?.duration)
  return Number(await time.jsonValue())
}
