import { expect, it } from 'vitest'
import { idCard } from './idCard'

it.each([
  ['99010119900131001X', true],
  ['990101199000000011', true],
  ['99010119900131001x', false],
  ['99010119900131001', false],
  ['990101199013010011', false],
  ['990101199001320011', false],
  ['090101199001310011', false],
])('%s: %s', (text, passes) => expect(idCard(text)).toBe(passes))
