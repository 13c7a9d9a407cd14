import { expect, it } from 'vitest'
import { priceRows, type Prices } from './priceRows'

const discounts = { couponId: 'c7', couponAmount: '5.00', firstOrderDiscountAmount: '7.50' }

it.each<[Partial<Prices>, boolean, string]>([
  [{ couponId: '', firstOrderDiscountAmount: '0.00' }, false, '服务总价50.00'],
  [{ serviceFee: '0.00' }, true, '服务总价50.00 客户实付款37.50 平台手续费0.00'],
  [discounts, false, '服务总价50.00 优惠券-5.00 首单折扣-7.50'],
  [discounts, true, '服务总价50.00 客户实付款37.50 首单折扣-7.50 优惠券-5.00 平台手续费-3.75'],
])('lists %j, for the seller: %s', (fields, isQvp, expected) => {
  const rows = priceRows({ totalPrice: '50.00', payAmount: '37.50', serviceFee: '3.75', ...fields }, isQvp)
  expect(rows.map(({ title, value }) => title + value).join(' ')).toBe(expected)
})
