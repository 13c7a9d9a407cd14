/*
 * Checks the SKU chooser's pure rules: reading spec text into a name-to-value map, telling which
 * values to grey out, and finding the SKU that a choice names. The tables share small SKU lists
 * built from spec text, in which a SKU's id is its position, so an expected id of '1' means the
 * second entry.
 */
import { expect, it } from 'vitest'
import type { ShopSku } from '@/api/product'
import { isDisabled, matchingSku, stringToJson, type SkuSpec } from './skuSpec'

const skus = (...specs: string[]) =>
  specs.map((spec, i): ShopSku => ({ skuId: `${i}`, spec, skuImg: '', price: 1, stocks: 1 }))
/**
 * One spec per letter, with no values listed, because `isDisabled` reads only the names and how
 * many there are.
 */
const specs = (names: string) => [...names].map(name => ({ name, value: [] }))

it.each([
  ['颜色: 黑色 ;尺码:L', { 颜色: '黑色', 尺码: 'L' }],
  ['A:1:2;;A:3', { A: '3' }],
  ['', {}],
  [undefined, {}],
])('reads %s', (spec, values) => expect(stringToJson(spec)).toEqual(values))

/**
 * Lacks a2 with b2, the pair that the cases below expect to be disabled and unmatched.
 */
const two = skus('A:a1;B:b1', 'A:a1;B:b2', 'A:a2;B:b1')
const three = skus('A:a1;B:b1;C:c1', 'A:a2;B:b2;C:c1', 'A:a1;B:b2;C:c2')
it.each<[string, ShopSku[], string, SkuSpec, string, string, boolean]>([
  ['no SKU combines them', two, 'AB', { A: 'a2', B: 'b1' }, 'B', 'b2', true],
  ['one does', two, 'AB', { A: 'a1', B: 'b1' }, 'B', 'b2', false],
  ['the other one is open', two, 'AB', { A: 'a1', B: '' }, 'A', 'a2', false],
  ['it is chosen itself', two, 'AB', { A: 'a2', B: 'b2' }, 'B', 'b2', false],
  ['there is only one choice', skus('A:a1'), 'A', { A: 'a1' }, 'A', 'a9', false],
  ['only two of three fit', three, 'ABC', { A: 'a1', B: 'b1', C: 'c1' }, 'B', 'b2', true],
  ['a SKU says nothing about a choice', skus('A:a1;B:b1', 'A:a2'), 'AB', { A: 'a1', B: 'b1' }, 'A', 'a2', true],
])('disables a value or not: %s', (_, skuList, names, chosen, name, value, disabled) => {
  expect(isDisabled(skuList, specs(names), chosen, name, value)).toBe(disabled)
})

it.each([
  [{ A: 'a1', B: 'b2' }, '1'],
  [{ A: 'a2', B: 'b2' }, undefined],
  [{ A: 'a1', B: '' }, undefined],
])('finds the SKU of %o', (chosen, skuId) => expect(matchingSku(two, chosen)?.skuId).toBe(skuId))
