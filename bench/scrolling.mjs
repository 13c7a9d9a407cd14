import { inMinimalPages } from './minimalPage.mjs'

/** @typedef {import('./lab.mjs').Phone} Phone */

const FRAMES = 60
const STEP = 60 // px a frame: a quick flick

/**
 * Flicks through a list: the processor time of a frame, in times of a minimal page.
 * @param {Phone} phone @param {string} row
 */
export async function flick(phone, row) {
  const shown = phone.top.locator(row).filter({ visible: true })
  await shown.first().waitFor()
  await phone.page.waitForTimeout(1500) // let the remaining startup work finish
  const time = await inMinimalPages(phone, () =>
    shown.first().evaluate(
      async (one, { frames, step }) => {
        let scroller = one
        while (!/auto|scroll/.test(getComputedStyle(scroller).overflowY)) scroller = scroller.parentElement
        const direction = scroller.scrollTop > 0 ? -1 : 1 // a chat opens at its end
        console.timeStamp('start')
        for (let frame = 0; frame < frames; frame++) {
          await new Promise(requestAnimationFrame)
          scroller.scrollTop += direction * step
        }
        console.timeStamp('end')
        scroller.scrollTop = direction > 0 ? 0 : scroller.scrollHeight // each run passes the same rows
      },
      { frames: FRAMES, step: STEP },
    ),
  )
  return time / FRAMES
}
