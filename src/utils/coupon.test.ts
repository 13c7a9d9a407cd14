import { expect, test } from 'vitest'
import { discountText, getType, getTypeTxt } from './coupon'

test.each([
  [85, '8.5折'],
  [90, '9折'],
  [100, '10折'],
  [5, '0.5折'],
  [66.6, '6.66折'],
])('paying %d percent reads %s', (percent, text) => {
  expect(discountText(percent)).toBe(text)
})

test.each<[Parameters<typeof getTypeTxt>[0], string, string]>([
  [{ couponType: 'REDUCE', reduceAmount: 5, minAmount: 0, maxPreferentialPrice: 9 }, '满减券', '无门槛，立减5币'],
  [{ couponType: 'DISCOUNT', discount: 85, maxPreferentialPrice: 0 }, '折扣券', '无门槛，需支付订单金额85%'],
  [
    { couponType: 'DISCOUNT', discount: 85, minAmount: 20, maxPreferentialPrice: 9 },
    '折扣券',
    '满20币可用，需支付订单金额85%，最多抵扣9币',
  ],
  [{ couponType: 'FREE', minAmount: 20, maxPreferentialPrice: 50 }, '免单券', '满20币可用，下单立减，最多抵扣50币'],
  [{ couponType: 'FREE', minAmount: 0 }, '免单券', '无门槛，整单全免，抵扣金额无上限'],
  [undefined, '', ''],
])('name and rule of %o', (coupon, name, rule) => {
  expect([getType(coupon), getTypeTxt(coupon)]).toEqual([name, rule])
})
