// @vitest-environment node
import { expect, test } from 'vitest'
import { pixelsIn } from './pixels'

const hex = (text: string) => Buffer.from(text.replaceAll(' ', ''), 'hex')
/** A JPEG's segment with its size, 300 x 200, and one with a preview of 16 x 16 in it. */
const [size, preview] = ['ffc2 0011 08 00c8 012c 03', 'ffe1 000c ffc0 0011 08 0010 0010 03']

test.each<[string, Buffer | string, number]>([
  ['a JPEG with a preview', hex(`ffd8 ${preview} ${size}`), 60_000],
  ['a JPEG with stray bytes', hex(`ffd8 ffe0 0002 0102 ffff ${size}`), 60_000],
  ['a JPEG with a long profile', Buffer.concat([hex('ffd8 ffe2 ffff'), Buffer.alloc(65533), hex(size)]), 60_000],
  ['a JPEG that hides its size', Buffer.concat([hex('ffd8 ff'), Buffer.alloc(9 * 2 ** 20), hex(size)]), Infinity],
  ['a broken JPEG', hex('ffd8 ffe0 0002'), 0],
  ['a PNG', hex('89504e470d0a1a0a 0000000d 49484452 0000012c 000000c8'), 60_000],
  ['a GIF', hex('474946383961 2c01 c800 80 00 00 000000ffffff 21f9 04 00000000 00 2c 0000 0000 0100 0100'), 60_000],
  ['a GIF with a larger frame', hex('474946383961 0100 0100 00 00 00 2c 0000 0000 2c01 c800'), 60_000],
  ['a WebP', hex('52494646 00000000 57454250 56503820 00000000 000000 9d012a 2c01 c800'), 60_000],
  ['a lossless WebP', hex('52494646 00000000 57454250 5650384c 00000000 2f 2bc13100'), 60_000],
  ['an animated WebP', hex('52494646 00000000 57454250 56503858 0a000000 02000000 2b0100 c70000'), 60_000],
  ['a BMP from top to bottom', hex('424d 00000000 00000000 36000000 28000000 2c010000 38ffffff'), 60_000],
  ['an AVIF', hex('0000001c 66747970 61766966 00000000 00000014 69737065 00000000 0000012c 000000c8'), 60_000],
  [
    'a HEIC',
    hex('0000001c 66747970 68656963 00000000 69737065 00000000 0000012c 000000c8 69737065 ffffffff ffff'),
    60_000,
  ],
  ['a video', hex('0000001c 66747970 69736f6d 00000000 69736f6d6d703431'), 0],
  ['a text', 'BMX, Rennrad und Mountainbike', 0],
])('%s', async (_, content, pixels) => {
  expect(await pixelsIn(new Blob([content as BlobPart]))).toBe(pixels)
})
