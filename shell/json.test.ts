import { expect, test } from 'vitest'
import { parseJson } from './json'

test('null fields are left out, null entries stay', () => {
  expect(parseJson('{"a":null,"b":[null,{"c":null,"d":0}]}')).toEqual({ b: [null, { d: 0 }] })
})

test('a stranger can nest lists as deep as they like', () => {
  expect(parseJson('['.repeat(100_000) + ']'.repeat(100_000))).toHaveLength(1)
})
