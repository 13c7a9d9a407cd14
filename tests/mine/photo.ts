import type { Locator, Page } from '@playwright/test'

/** An EXIF segment with one entry: "turn me 90° clockwise". */
const ROTATED = Buffer.from('ffe100224578696600004d4d002a00000008000101120003000000010006000000000000', 'hex')

/** Twelve megapixels, stored on their side as a phone held upright does. Seen upright: red, green / blue, yellow. */
export async function uprightPhoto(page: Page) {
  const url = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 })
    const context = canvas.getContext('2d')!
    for (const [i, colour] of ['#0f0', '#ff0', '#f00', '#00f'].entries()) {
      context.fillStyle = colour
      context.fillRect((i % 2) * 2000, Math.floor(i / 2) * 1500, 2000, 1500)
    }
    return canvas.toDataURL('image/jpeg')
  })
  const jpeg = Buffer.from(url.split(',')[1]!, 'base64')
  const buffer = Buffer.concat([jpeg.subarray(0, 2), ROTATED, jpeg.subarray(2)])
  return { name: 'photo.jpg', mimeType: 'image/jpeg', buffer }
}

/** A picture's size and the colours near its corners: "300x300 f00 0f0 00f ff0". */
export const describePicture = (picture: Locator) =>
  picture.evaluate(async (image: HTMLImageElement) => {
    await image.decode()
    const context = document.createElement('canvas').getContext('2d')!
    context.drawImage(image, 0, 0, 100, 100)
    const colourAt = (x: number, y: number) =>
      [...context.getImageData(x, y, 1, 1).data.slice(0, 3)].map(value => (value > 127 ? 'f' : '0')).join('')
    const corners = [colourAt(2, 2), colourAt(97, 2), colourAt(2, 97), colourAt(97, 97)]
    return `${image.naturalWidth}x${image.naturalHeight} ${corners.join(' ')}`
  })

type Point = [x: number, y: number]

/** Moves each finger in a straight line, with real touch events. */
export async function moveFingers(page: Page, ...fingers: [from: Point, to: Point][]) {
  const STEPS = 8
  const device = await page.context().newCDPSession(page)
  for (let step = 0; step <= STEPS; step++) {
    const between = (from: number, to: number) => from + ((to - from) * step) / STEPS
    const touchPoints = fingers.map(([from, to], id) => ({
      id,
      x: between(from[0], to[0]),
      y: between(from[1], to[1]),
    }))
    await device.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints })
  }
  await device.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await device.detach()
}
