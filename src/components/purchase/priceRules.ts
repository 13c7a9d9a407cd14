import type { Id } from '@/api/common'
import type { CouponTerms, OrderCoupon } from '@/api/coupon'
import { money, type Amount } from '@/utils/money'
import { sameId } from '@/utils/sameId'

// The prices of standard and skill services. They are exact and never rounded. C2C orders are priced by the server.

export interface OrderLine {
  price: Amount
  quantity: number
}

/** The order amount, the whole saving, the coupon's share of it, and what is left to pay. */
export interface DiscountData {
  total: string
  disNum: string
  couponDisNum: string
  payTotal: string
}

type Terms = Pick<CouponTerms, 'couponType'> & Partial<CouponTerms>

const totalOf = ({ price, quantity }: OrderLine) => money(price).times(quantity)
const smaller = (one: Amount, other: Amount) => money(money(one).lt(other) ? one : other)

function savingOf(total: Amount, { couponType, reduceAmount, discount, maxPreferentialPrice }: Terms): Amount {
  if (couponType === 'FREE') return total
  if (couponType === 'REDUCE') return reduceAmount ?? 0
  const saving = money(total)
    .times(money(100).minus(discount ?? 100))
    .div(100)
  return maxPreferentialPrice ? smaller(saving, maxPreferentialPrice) : saving
}

export function getTotalPrice(line: OrderLine, coupon?: Terms): DiscountData {
  const total = totalOf(line).gt(0) ? totalOf(line) : money(0)
  const saving = smaller(coupon ? savingOf(total, coupon) : 0, total)
  return {
    total: total.toFixed(),
    disNum: saving.toFixed(),
    couponDisNum: saving.toFixed(),
    payTotal: total.minus(saving).toFixed(),
  }
}

/** The message for an order below the coupon's threshold. */
export const thresholdRefusal = (line: OrderLine, { minAmount }: Terms) =>
  minAmount && totalOf(line).lt(minAmount) ? '未达到优惠券使用门槛～' : undefined

/** The message for an order that a free coupon doesn't cover. */
export function freeCouponRefusal(line: OrderLine, { couponType, maxPreferentialPrice: cap }: Terms) {
  if (couponType !== 'FREE') return undefined
  if (cap && totalOf(line).gt(cap)) return `最高可免单${cap}币~`
  return line.quantity > 1 ? '免单券最多只可购买一单' : undefined
}

/** The coupon that was asked for, else the first of those that leave the least to pay. */
export const preselectCoupon = (coupons: OrderCoupon[], askedId?: Id): OrderCoupon | undefined =>
  coupons.find(({ couponId }) => sameId(couponId, askedId)) ??
  coupons.find(coupon => coupons.every(other => coupon.afterCouponPrice <= other.afterCouponPrice))
