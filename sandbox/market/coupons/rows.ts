import type { CouponRecord, CouponScope, CouponState, CouponTerms, OrderCoupon } from '../../../src/api/coupon'
import type { Clock } from '../../clock'
import { formatDate, formatDateTime } from '../../dates'
import { toCoins, type Cents } from '../money'
import type { Coupon } from '.'
import { savingOf, type CouponOffer } from './rules'

type Dated = CouponOffer & { endsAt: number }

/** "2025.03.09 21:30". */
const dotted = (time: number) => formatDateTime(time).slice(0, 16).replaceAll('-', '.')

const couponTerms = (coupon: Dated, clock: Clock): CouponTerms => ({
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

/** The field in which each scope's names travel. */
const nameFields = {
  CHANNEL: 'operatorList',
  ZONE: 'skillsrvZoneName',
  SKILLSRV: 'scopeName',
  STD_ZONE: 'srvZoneName',
  STD_PROD: 'scopeName',
  C2C_GAME: 'scopeName',
  C2C_PROD: 'scopeName',
  C2C_GAMER: 'scopeName',
} satisfies Record<CouponScope, keyof CouponRecord>

export function couponRecord(coupon: Coupon, type: CouponState, clock: Clock): CouponRecord {
  const { scope, startsAt, endsAt } = coupon
  const whyUnusable = coupon.isRevoked ? 'SX' : endsAt <= clock.now() ? 'GQ' : 'BKY'
  return {
    ...couponTerms(coupon, clock),
    useType: coupon.useType,
    useScope: scope?.type,
    operatorList: [],
    skillsrvZoneName: scope?.zoneNames ?? [],
    srvZoneName: [],
    scopeName: [],
    ...(scope && { [nameFields[scope.type]]: [...new Set(Object.values(scope.names))] }),
    startTime: formatDate(startsAt),
    endTime: formatDate(endsAt),
    startDt: dotted(startsAt),
    type,
    couponExpireStatus: type === 'BKY' ? whyUnusable : undefined,
    receiveWay: coupon.cardId ? 'MC' : 'LQ',
    orderInfo: coupon.orderInfo,
  }
}
