import { expect, it } from 'vitest'
import { newFeatures } from '../scripts/baseline.mjs'

it.each([
  ['list.toSorted()', 'Array.toSorted needs iOS 16 and Chromium 110'],
  ["const add = (to, name, value) => (to[name] = value); add(Array.prototype, 'toSorted', f); list.toSorted()"],
  [
    'const wrapper = { toSorted: f => list.toSorted(f) }; list.toSorted()',
    'Array.toSorted needs iOS 16 and Chromium 110',
  ],
  ['const queue = { drop() {} }; queue.drop()'],
  ['URL.canParse(a)', 'URL.canParse needs iOS 17 and Chromium 120'],
  ['URL.canParse?.(a)'],
  ['/(?<=a)b/', '(?<= in a regular expression needs iOS 16.4'],
  ["h('div', { inert: true })", 'HTMLElement.inert needs iOS 15.5'],
  ["h('div', { style: { maxHeight: `${n}dvh` } })", 'dvh needs Chromium 108'],
])('names what a script needs: %s', (source, ...found) => {
  expect(newFeatures({ 'a.js': source })).toEqual(found.map(feature => `a.js: ${feature}`))
})

it('names the script whose syntax is too new', () => {
  expect(() => newFeatures({ 'a.js': 'const letters = /[a--b]/v' })).toThrow(/^a.js: Invalid regular expression flag/)
})

it.each([
  ['a { height: 50dvh }', 'dvh needs Chromium 108'],
  ['a { height: 50vh; height: 50dvh }'],
  ['@supports (height: 1dvh) { a { height: 50dvh } }'],
  ['@supports not (height: 1dvh) { a { overflow: clip } }', 'overflow: clip needs iOS 16'],
  ['a { --shade: color-mix(in srgb, red, blue) }', 'color-mix() needs iOS 16.2 and Chromium 111'],
  ['a { overflow: clip }', 'overflow: clip needs iOS 16'],
  ['a:state(b) { color: red }', ':state needs iOS 17.4'],
  ['@media (width > 9px) { a { color: red } }', '@media > needs iOS 16.4'],
])('names what a style sheet needs: %s', (source, ...found) => {
  expect(newFeatures({ 'a.css': source })).toEqual(found.map(feature => `a.css: ${feature}`))
})
