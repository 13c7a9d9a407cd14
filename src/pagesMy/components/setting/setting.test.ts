import { expect, test } from 'vitest'
import { cacheText } from './cacheText'
import { ageOf, isIdNumber } from './idNumber'

test.each([
  ['990101199801010011', true],
  ['99010119980230001x', true], // no calendar test
  ['99010119980101001Y', false],
  ['990101980101001', false], // first generation
  ['990101189801010011', false],
  ['990101199800010011', false],
  ['990101199813010011', false],
  ['990101199801320011', false],
  ['090101199801010011', false],
])('%s: %s', (text, passes) => expect(isIdNumber(text)).toBe(passes))

test.each([
  ['20080614', 18],
  ['20080615', 18],
  ['20080616', 17],
  ['20080701', 17],
])('born on %s: %d years on June 15, 2026', (born, age) =>
  expect(ageOf(`990101${born}0011`, new Date(2026, 5, 15))).toBe(age),
)

test.each([
  [5242, '0.00MB'],
  [1.5 * 2 ** 20, '1.50MB'],
  [2 ** 30 - 1, '1024.00MB'],
  [2 ** 30, '1.00GB'],
])('%d bytes: %s', (bytes, text) => expect(cacheText(bytes)).toBe(text))
