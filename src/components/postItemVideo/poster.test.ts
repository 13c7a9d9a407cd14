import { expect, it } from 'vitest'
import { config } from '@/config'
import { durationText, isPortrait, posterAddress } from './poster'

it.each([
  [undefined, ''],
  [0, ''],
  [59, '00:59'],
  [75.9, '01:15'],
  [3600, '1:00:00'],
  [3725, '1:02:05'],
  [36000, '10:00:00'],
])('%s seconds are "%s"', (seconds, text) => expect(durationText(seconds)).toBe(text))

it.each([
  [{ posterUrl: 'a_w1080_h1920.jpg', width: 2, height: 1 }, true],
  [{ posterUrl: 'a_w1920_h1080.jpg', width: 1, height: 2 }, false],
  [{ posterUrl: 'a.jpg', width: 1, height: 2 }, true],
  [{ posterUrl: 'a.jpg' }, false],
  [{}, false],
])('%o is portrait: %s', (media, upright) => expect(isPortrait(media)).toBe(upright))

it.each([
  ['bilibili', `${config.apiUrl}image_forward/?path=https%3A%2F%2Fa.test%2Fb%3Fc%26d`],
  ['velt', 'https://a.test/b?c&d'],
  [undefined, ''],
] as const)('the poster of a video from %s', (source, address) =>
  expect(posterAddress({ source, posterUrl: 'https://a.test/b?c&d' })).toBe(address),
)
