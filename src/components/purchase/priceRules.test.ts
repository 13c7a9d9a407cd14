/*
 * Runs tables of cases through the price, refusal and preselection functions. Small builders turn
 * a number into coupon terms, so a row shows only what matters to it.
 */
import { expect, it } from 'vitest'
import { coupon } from '../../../tests/orders/coupon'
import { freeCouponRefusal, getTotalPrice, preselectCoupon, thresholdRefusal } from './priceRules'

const reduce = (reduceAmount: number) => coupon({ couponType: 'REDUCE', reduceAmount })
/**
 * A cap of 0 is falsy and leaves the saving uncapped: 80 on 100 saves 100 × (100 − 80) / 100 = 20,
 * which a cap of 5 cuts to 5.
 */
const percent = (discount: number, cap = 0) => coupon({ couponType: 'DISCOUNT', discount, maxPreferentialPrice: cap })
const free = (cap = 0) => coupon({ couponType: 'FREE', maxPreferentialPrice: cap })

it.each([
  ['no coupon', 12.5, 3, undefined, '37.5', '0', '37.5'],
  ['no float noise', 0.1, 3, reduce(0.2), '0.3', '0.2', '0.1'],
  ['a price below zero', -5, 1, reduce(1), '0', '0', '0'],
  ['a reduction above the amount', 20, 1, reduce(30), '20', '20', '0'],
  ['a discount', 100, 1, percent(80), '100', '20', '80'],
  ['a discount above its cap', 100, 1, percent(80, 5), '100', '5', '95'],
  ['a discount below its cap', 10, 1, percent(80, 5), '10', '2', '8'],
  ['no rounding', 9.9, 1, percent(85), '9.9', '1.485', '8.415'],
  ['a free order', 30, 2, free(), '60', '60', '0'],
])('price: %s', (_, price, quantity, applied, total, saving, payTotal) => {
  expect(getTotalPrice({ price, quantity }, applied)).toEqual({ total, disNum: saving, couponDisNum: saving, payTotal })
})

it.each([
  [99, 1, coupon({ minAmount: 100 }), '未达到优惠券使用门槛～'],
  [50, 2, coupon({ minAmount: 100 }), undefined],
  [60, 1, free(50), '最高可免单50币~'],
  [50, 1, free(50), undefined],
  [60, 2, free(), '免单券最多只可购买一单'],
  [60, 2, percent(80, 5), undefined],
])('refusal at %s × %s (%#)', (price, quantity, chosen, message) => {
  const line = { price, quantity }
  // The free-order rule is asked only when the threshold gives undefined, so a row shows the first
  // refusal that applies.
  expect(thresholdRefusal(line, chosen) ?? freeCouponRefusal(line, chosen)).toBe(message)
})

it.each([
  [undefined, '2'],
  [1, '1'],
  ['gone', '2'],
])('preselects for the asked coupon %s', (asked, expected) => {
  // The coupons get the ids '1', '2' and '3'. Two share the lowest price of 25, and the earlier
  // one wins; the number 1 must still match the id '1'.
  const coupons = [30, 25, 25].map((afterCouponPrice, at) => coupon({ couponId: String(at + 1), afterCouponPrice }))
  expect(preselectCoupon(coupons, asked)?.couponId).toBe(expected)
})
