import type { CouponScope, CouponType, CouponUseType } from '../../../src/api/coupon'
import { percentOf, type Cents } from '../money'

/** What the platform gives out; every gamer can get one copy. */
export interface CouponOffer {
  id: string
  name: string
  couponType: CouponType
  useType: CouponUseType
  /** REDUCE. */
  reduceAmount?: Cents
  /** DISCOUNT: the percentage that is still paid. */
  discount?: number
  /** DISCOUNT and FREE: the largest saving. */
  cap?: Cents
  minAmount?: Cents
  /** The only zones, services, games or sellers that it is for: their names by id. CHANNEL has the operator's name by game id; SKILLSRV also names its services' zones. */
  scope?: { type: CouponScope; names: Record<string, string>; zoneNames?: string[] }
  /** How long a copy is valid. */
  lifetime: number
  /** How long after it was given out a copy becomes valid. */
  delay?: number
  /** The code that redeems it. */
  code?: string
  /** Anybody may claim it by a link. Ids are easy to guess, so no other offer is given out for its id. */
  isClaimable?: boolean
  /** The batch whose page lists it. */
  batchId?: string
}

/** Something on sale. `ids` says where it belongs: `{ STD_ZONE: zoneId, STD_PROD: productId }`. */
export interface Goods {
  useType: CouponUseType
  ids: Partial<Record<CouponScope, string>>
}

export interface Purchase extends Goods {
  total: Cents
  quantity?: number
}

/** Whether the coupon is meant for these goods, whatever they cost. */
export const covers = ({ useType, scope }: CouponOffer, goods: Goods) =>
  useType === goods.useType && (!scope || Object.hasOwn(scope.names, goods.ids[scope.type] ?? ''))

export function applies(offer: CouponOffer, purchase: Purchase): boolean {
  const { total, quantity = 1, useType } = purchase
  if (!covers(offer, purchase) || total < (offer.minAmount ?? 0)) return false
  // Only in a C2C order does the buyer pay what exceeds a free coupon's cap.
  return offer.couponType !== 'FREE' || useType === 'C2CSRV' || (quantity === 1 && total <= (offer.cap ?? total))
}

/** What the coupon takes off; the remaining charge is cut down to whole hundredths. */
export function savingOf({ couponType, reduceAmount = 0, discount = 100, cap }: CouponOffer, total: Cents): Cents {
  if (couponType === 'REDUCE') return Math.min(reduceAmount, total)
  return Math.min(couponType === 'FREE' ? total : total - percentOf(total, discount), cap ?? total)
}
