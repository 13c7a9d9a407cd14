import { expect, it } from 'vitest'
import { formatCount, shortSignature } from './profileTexts'

it.each([
  [null, '0'],
  [10_000, '10000'],
  [10_001, '1.0万'],
  [11_500, '1.2万'],
  [12_500, '1.3万'],
  [99_999, '10.0万'],
])('counts %s as %s', (count, text) => expect(formatCount(count)).toBe(text))

it.each([
  ['', '这个人很懒～什么也没有'],
  ['字'.repeat(20), '字'.repeat(20)],
  [`  ${'😀'.repeat(19)}`, `${'😀'.repeat(18)}....`],
])('shortens the signature %j', (signature, text) => expect(shortSignature(signature)).toBe(text))
