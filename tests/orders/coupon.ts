import type { OrderCoupon } from '../../src/api/coupon'

export const coupon = (fields: Partial<OrderCoupon> = {}): OrderCoupon => ({
  couponId: 'c1',
  name: '立减券',
  couponType: 'REDUCE',
  reduceAmount: 5,
  discount: 0,
  discountStr: '',
  maxPreferentialPrice: 0,
  minAmount: 0,
  minAmountStr: '无门槛',
  remainingTime: 90_000,
  endDt: '',
  afterCouponPrice: 0,
  ...fields,
})
