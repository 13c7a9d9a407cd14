import { expect, it } from 'vitest'
import { quoteOf } from './openReport'

it.each([
  ['字'.repeat(100), '字'.repeat(60)],
  [`${'字'.repeat(59)}🎮🎮`, `${'字'.repeat(59)}🎮`],
  [`${'字'.repeat(59)}👨‍👩‍👧字`, `${'字'.repeat(59)}👨‍👩‍👧`],
  [undefined, ''],
])('a report quotes whole characters: %s', (text, quote) => expect(quoteOf(text)).toBe(quote))
