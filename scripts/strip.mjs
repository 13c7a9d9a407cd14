// npm run strip: takes the README's strip of screenshots, docs/app.webp
import { writeFileSync } from 'node:fs'
import { look } from './look.mjs'
import { at, main } from './steps.mjs'

const screens = [
  { name: 'feed', address: '/' },
  { name: 'seller', address: '/pagesService/serviceC2C/detail?id=20002' },
  { name: 'chat', address: '/pagesIm/TUIKit/components/TUIChat/index?conversationID=C2CZAVADIZA20034' },
  { name: 'wallet', address: '/pagesOrder/walletRecharge' },
]

await main(() =>
  look(async ({ phone }) => {
    const pictures = []
    for (const { name, address } of screens) {
      const { page, open, shot } = await phone({ as: '阿柚' })
      await open(address)
      await page.waitForLoadState('networkidle')
      pictures.push(`<img src="data:image/png;base64,${(await shot(name)).toString('base64')}">`)
    }

    const { page } = await phone({ size: '1656x844' })
    await page.setContent(`
      <style>
        body { display: flex; justify-content: space-between; margin: 0 }
        img { border-radius: 32px }
      </style>${pictures.join('')}`)
    // Playwright's own screenshots are PNG or JPEG: too large, or without transparent corners.
    const chrome = await page.context().newCDPSession(page)
    await chrome.send('Emulation.setDefaultBackgroundColorOverride', { color: { r: 0, g: 0, b: 0, a: 0 } })
    const { data } = await chrome.send('Page.captureScreenshot', { format: 'webp', quality: 80 })
    writeFileSync(at('docs/app.webp'), data, 'base64')
  }),
)
