import { expect, it } from 'vitest'
import { formatMoney, money, parseAmount, splitPrice, sumMoney } from './money'

it.each([
  [12.5, '12', '.50'],
  [3, '3', '.00'],
  [0, '0', '.00'],
  ['1.234', '1', '.234'],
  ['', '0', '.00'],
  [0.1 + 0.2, '0', '.30'],
  [1000.1 - 1000, '0', '.10'],
])('splits the price %s', (price, whole, part) => {
  expect([splitPrice(price), splitPrice(price, 1)]).toEqual([whole, part])
})

it('accepts only plain positive amounts', () => {
  expect([' 10.5 ', '007', '0.01'].map(text => parseAmount(text)?.toString())).toEqual(['10.5', '7', '0.01'])
  expect(['', 'abc', '0', '0.00', '-1', '1.', '1e3', '1,000', '10.555'].filter(text => parseAmount(text))).toEqual([])
  expect(parseAmount('1.5', 0)).toBeUndefined()
})

it('computes and formats exactly', () => {
  expect(money(1.1).times(3).lte(3.3)).toBe(true)
  expect([sumMoney([0.1, '0.2']), 1.005, 0, undefined].map(formatMoney)).toEqual(['0.30', '1.01', '0.00', '--'])
})
