import { expect, it } from 'vitest'
import { template } from './fixtures'
import { formOf, formProblem, priceAt, readRate, toSetting, withCurrentPrices, type SkuForm } from './skuPrices'

const form = (fields: Partial<SkuForm>): SkuForm => ({ ...formOf(), normalRate: 80, ...fields })

it.each([
  [12.5, 85, 10.625],
  [1.1, 70, 0.77],
  [19.99, 57, 11.3943],
  [168, 100, 168],
])('%d at %d percent is exactly %d', (base, rate, price) => {
  expect(priceAt(base, rate)).toBe(price)
})

it.each([
  ['085', 85],
  ['8.5', 85],
  ['8.', 8],
  ['0', 0],
  ['-70%', 70],
  ['9'.repeat(30), 999],
  ['.', ''],
])('reads the typed %s as %s', (text, rate) => {
  expect(readRate(text)).toBe(rate)
})

it.each<[Partial<SkuForm>, string | undefined]>([
  [{ normalRate: '' }, '请填写常规折扣范围'],
  [{ isOpenFirst: true }, '请填写首单折扣范围'],
  [{ normalRate: 0 }, undefined],
])('%o lacks %s', (fields, problem) => {
  expect(formProblem(form(fields))).toBe(problem)
})

it.each<[Partial<SkuForm>, object]>([
  [{ normalRate: 5 }, { customDiscountRate: 60, price: 7.5, firstOrderDiscountRate: '', firstOrderPrice: 12.5 }],
  [{ normalRate: 850 }, { customDiscountRate: 100, price: 12.5 }],
  [
    { isOpenFirst: true, firstRate: 95 },
    { firstOrderDiscountRate: 90, firstOrderPrice: 11.25 },
  ],
  [
    { isOpenFirst: true, firstRate: 0 },
    { firstOrderDiscountRate: 30, firstOrderPrice: 3.75 },
  ],
  [{ firstRate: 50 }, { isUseFirstOrderDiscount: false, firstOrderDiscountRate: 50 }],
])('saves %o as %o', (fields, setting) => {
  expect(toSetting(template('1'), form(fields))).toMatchObject(setting)
})

it('follows a new base price with both prices, also where the SKU is not recommended', () => {
  const sku = template('1', { priceIsUpdate: true, isUseFirstOrderDiscount: true, firstOrderDiscountRate: 50 })
  expect(withCurrentPrices({ ...sku, priceBase: 30 }).srvC2cSku).toMatchObject({ price: 24, firstOrderPrice: 15 })
})
