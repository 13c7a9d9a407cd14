import { expect, it } from 'vitest'
import { frameIn, readCropOptions } from './cropOptions'

const cover = { destWidth: '343', destHeight: '330', rectWidth: '343', rectHeight: '330' }

it.each([
  ['as asked for', cover, 390, [343, 330], [343, 330]],
  ['square without heights', { destWidth: '300', rectWidth: '280' }, 390, [300, 300], [280, 280]],
  ['fitted into a narrow window', cover, 320, [343, 330], [300, 289]],
  ['fitted without a width', { destWidth: '100', destHeight: '50' }, 390, [100, 50], [370, 185]],
  ['fitted for a forged link', { destWidth: '1e9', destHeight: '-1', rectWidth: 'x' }, 390, [200, 200], [370, 370]],
])('the frame is %s', (_, query, width, result, size) => {
  const options = readCropOptions(query)
  const frame = frameIn({ width, height: 700 }, options)
  expect([options.dest.width, options.dest.height]).toEqual(result)
  expect([frame.width, frame.height].map(Math.round)).toEqual(size)
})
