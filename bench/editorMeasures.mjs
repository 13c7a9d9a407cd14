/** Fills the editor with five topics and 2,940 characters, then types 40 more in the middle. */
export async function typeInLongPost({ page, address }) {
  await page.goto(`${address}/pagesPost/releasePage`)
  const body = page.getByLabel('正文')
  for (let i = 0; i < 5; i++) {
    await body.focus()
    await page.keyboard.insertText(`${'今天和队友一起打到了最后一关，'.repeat(3)}gg\n`.repeat(12))
    await page.keyboard.type('#')
    await page.locator('.topic-row').nth(i).tap()
    await page.locator('.sub-window').waitFor({ state: 'detached' })
  }
  await body.evaluate(field => {
    field.setSelectionRange(1500, 1500)
    window.strokes = []
    // From before the field changes to the next frame, with that frame's layout.
    field.addEventListener('beforeinput', () => {
      const start = performance.now()
      requestAnimationFrame(() => {
        const mirror = field.previousElementSibling
        const shown = mirror.offsetHeight > 0 && mirror.textContent === field.value
        window.strokes.push({ shown, time: performance.now() - start })
      })
    })
  })
  await page.keyboard.type('abcd '.repeat(8), { delay: 100 })
  return page.evaluate(() => window.strokes)
}
