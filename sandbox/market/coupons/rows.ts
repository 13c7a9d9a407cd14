import type { CouponTerms, OrderCoupon } from '../../../src/api/coupon'
import type { Clock } from '../../clock'
import { formatDateTime } from '../../dates'
import { toCoins, type Cents } from '../money'
import { savingOf, type CouponOffer } from './rules'

type Dated = CouponOffer & { endsAt: number }

/** "2025.03.09 21:30". */
export const dotted = (time: number) => formatDateTime(time).slice(0, 16).replaceAll('-', '.')

export const couponTerms = (coupon: Dated, clock: Clock): CouponTerms => ({
  couponId: coupon.id,
  name: coupon.name,
  couponType: coupon.couponType,
  reduceAmount: toCoins(coupon.reduceAmount ?? 0),
  discount: coupon.discount ?? 0,
  discountStr: coupon.discount ? `${coupon.discount / 10}折` : '',
  maxPreferentialPrice: toCoins(coupon.cap ?? 0),
  minAmount: toCoins(coupon.minAmount ?? 0),
  minAmountStr: coupon.minAmount ? `满${toCoins(coupon.minAmount)}币可用` : '无门槛',
  remainingTime: clock.secondsUntil(coupon.endsAt),
  endDt: dotted(coupon.endsAt),
})

export const orderCoupon = (coupon: Dated, total: Cents, clock: Clock): OrderCoupon => ({
  ...couponTerms(coupon, clock),
  afterCouponPrice: toCoins(total - savingOf(coupon, total)),
})
