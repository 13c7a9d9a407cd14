const ROW = '.conversation'

/** Flicks through the whole message tab, and counts the frames over 20 ms. */
export async function scrollConversations({ page, address }) {
  await page.goto(`${address}/pages/message/message`)
  await page.locator(ROW).first().waitFor()
  await page.waitForTimeout(2000) // let the remaining startup work finish
  return page.evaluate(async row => {
    const scroller = document.querySelector(row).closest('.scroller')
    const frame = () => new Promise(requestAnimationFrame)
    const found = { frames: 0, slow: 0, elements: 0 }
    let last = await frame()
    for (let from = -1; scroller.scrollTop > from; found.frames++) {
      from = scroller.scrollTop
      scroller.scrollTop += 60
      const now = await frame()
      if (now - last > 20) found.slow++
      last = now
      if (found.frames % 60 === 0) found.elements = Math.max(found.elements, document.querySelectorAll('*').length)
    }
    return found
  }, ROW)
}
