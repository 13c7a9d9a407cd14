import { expect, test } from 'vitest'
import { commentCountText, shorten } from './texts'

const letters = (count: number) => '字'.repeat(count)

test.each([
  ['20 letters', letters(20), letters(20)],
  ['21 letters', letters(21), `${letters(20)}...`],
  ['an emoji across the limit', `${letters(19)}😀`, `${letters(19)}...`],
  ['no text', undefined, ''],
])('shortens %s', (_, text, short) => expect(shorten(text)).toBe(short))

test('counts reviews up to 1000', () => {
  expect([undefined, null, 1000, 1001].map(commentCountText)).toEqual(['0', '0', '1000', '1000+'])
})
