/*
 * Holds the parts that the catalogue's lists share for filtering by price band and by coupon. A
 * route turns the name of a band into a predicate with priceFilter, resolves a coupon id with
 * scopingCoupon, and attaches the coupon's description to its answer with couponScoped. Prices
 * come in as cents and are compared in coins.
 */
import type { SkillsrvPriceBand } from '../../../src/api/skillsrv'
import type { PriceBand } from '../../../src/api/stdsrvProduct'
import type { CouponOffer } from '../../market/coupons'
import { toCoins, type Cents } from '../../market/money'
import { rateText } from '../../market/catalogue/discounts'
import { mustExist, Refusal } from '../../reply'
import type { World } from '../../world'

/** In coins. The bands of a bar leave no gap: 20.5 belongs to "21-50". */
const bands: Record<PriceBand | SkillsrvPriceBand | '', [above: number, upTo: number]> = {
  '': [-1, Infinity],
  BXZ: [-1, Infinity],
  '0-20': [-1, 20],
  '21-50': [20, 50],
  '51-100': [50, 100],
  '100-S': [100, Infinity],
  不限: [-1, Infinity],
  '1-6': [-1, 6],
  '7-15': [6, 15],
  '16-24': [15, 24],
  '25-49': [24, 49],
  '50以上': [49, Infinity],
}

export function priceFilter(name: string): (price: Cents) => boolean {
  // Searching the entries finds own keys alone, so an inherited name such as "constructor" is
  // refused like any unknown band.
  const [, band] = Object.entries(bands).find(([key]) => key === name) ?? []
  if (!band) throw new Refusal('param.error', '价格区间不正确')
  // The lower bound is excluded and the upper included: 20 is in "0-20", 20.5 in "21-50". The
  // bound of -1 lets a price of 0 through.
  return price => toCoins(price) > band[0] && toCoins(price) <= band[1]
}

/** The coupon that a list is limited to; none without an id. */
export function scopingCoupon({ coupons }: World, couponId: string): CouponOffer | undefined {
  if (!couponId) return undefined
  return mustExist(coupons.find(couponId), '优惠券不存在')
}

/**
 * The defaults are needed because all three benefit texts are built before one is picked. A
 * minimum of 6000 cents and a reduction of 1000 read 满60币减10币.
 */
function describe({ name, couponType, minAmount, reduceAmount = 0, discount = 100, cap }: CouponOffer) {
  const benefit = { REDUCE: `减${toCoins(reduceAmount)}币`, DISCOUNT: `享${rateText(discount)}`, FREE: '免单' }
  const threshold = minAmount ? `满${toCoins(minAmount)}币` : '下单'
  return `${name}:${threshold}${benefit[couponType]}${cap ? `,最多抵扣${toCoins(cap)}币` : ''}`
}

export const couponScoped = (coupon?: CouponOffer) => ({ couponDesc: coupon && describe(coupon) })
