import type { CouponRecord, CouponTerms } from '@/api/coupon'
import { money } from './money'
import { countdownText } from './time/countDown'

/** Every text that describes a coupon or a discount. */
type Coupon = Partial<
  Pick<CouponTerms, 'couponType' | 'reduceAmount' | 'discount' | 'minAmount' | 'maxPreferentialPrice'>
>

/** The number before "折", from the percentage that is still paid: 85 gives "8.5", 5 gives "0.5". */
export const discountChange = (percent: number) => money(percent).div(10).toFixed()

/** 85 gives "8.5折". */
export const discountText = (percent: number) => `${discountChange(percent)}折`

/** What a coupon's face shows: `value` large, `unit` small. */
export function couponValue({ couponType, reduceAmount = 0, discount = 0 }: Coupon) {
  switch (couponType) {
    case 'REDUCE':
      return { value: String(reduceAmount), unit: '币' }
    case 'DISCOUNT':
      return { value: discountChange(discount), unit: '折' }
    case 'FREE':
      return { value: '免单券', unit: '' }
    default:
      return { value: '', unit: '' }
  }
}

/** What one unit costs: the price with a coupon, if there is one. 0 is a price, an empty text is none. */
export const couponPrice = <Price>(afterCouponPrice: Price, price: Price) =>
  String(afterCouponPrice ?? '') ? afterCouponPrice : price

const TYPE_NAMES = { REDUCE: '满减券', DISCOUNT: '折扣券', FREE: '免单券' }

export const getType = (coupon?: Coupon) => (coupon?.couponType && TYPE_NAMES[coupon.couponType]) ?? ''

/** The coupon's rule in one sentence. */
export function getTypeTxt({ couponType, reduceAmount, discount, minAmount, maxPreferentialPrice }: Coupon = {}) {
  const threshold = minAmount ? `满${minAmount}币可用` : '无门槛'
  const cap = maxPreferentialPrice ? `，最多抵扣${maxPreferentialPrice}币` : ''
  switch (couponType) {
    case 'REDUCE':
      return `${threshold}，立减${reduceAmount}币`
    case 'DISCOUNT':
      return `${threshold}，需支付订单金额${discount}%${cap}`
    case 'FREE':
      return cap ? `${threshold}，下单立减${cap}` : `${threshold}，整单全免，抵扣金额无上限`
    default:
      return ''
  }
}

/** "8.5折优惠券", or "免单券". */
export function couponHeadline(coupon: Coupon) {
  const { value, unit } = couponValue(coupon)
  return unit ? `${value}${unit}优惠券` : value
}

type Scoped = Partial<
  Pick<CouponRecord, 'useScope' | 'operatorList' | 'skillsrvZoneName' | 'srvZoneName' | 'scopeName'>
>

const ALL_SERVICES = '【全服务通用】'
const C2C_KINDS: Record<string, string> = { C2C_GAME: '游戏', C2C_PROD: '商品', C2C_GAMER: 'vez' }

/** `several` words the first of several zones. */
function zoneScope(names: string[], isFull: boolean, several: (first: string) => string) {
  if (!names.length) return '限【指定专区】可用'
  if (isFull) return `限【${names.join(',')}】可用`
  return `限${names.length > 1 ? several(names[0]!) : `【${names[0]}】`}专区可用`
}

function c2cScope(names: string[], isFull: boolean, kind = '') {
  if (!names.length) return ALL_SERVICES
  const all = names.map(name => `【${name}】`)
  return `限${isFull || all.length === 1 ? all.join('') : `${all[0]}等`}${kind}可用`
}

/** What a coupon is limited to, in the wallet: short on a card, in full in its rules. */
export function walletScope(coupon: Scoped = {}, isFull = false) {
  const { useScope, operatorList, skillsrvZoneName, srvZoneName, scopeName } = coupon
  switch (useScope) {
    case 'CHANNEL':
      return `限【${operatorList?.[0] ?? '指定'}】游戏可用`
    case 'ZONE':
      return zoneScope(skillsrvZoneName ?? [], isFull, first => `【${first}等】`)
    case 'STD_ZONE':
      return zoneScope(srvZoneName ?? [], isFull, first => `【${first}】等`)
    case 'SKILLSRV':
      return '限【特定服务可用】'
    case 'STD_PROD':
      return '限【特定服务】可用'
    default:
      return useScope?.includes('C2C_') ? c2cScope(scopeName ?? [], isFull, C2C_KINDS[useScope]) : ALL_SERVICES
  }
}

/** The same on a batch page, which knows skill-service zones only and words them differently. */
export function batchScope({ useScope, skillsrvZoneName }: Scoped = {}, isFull = false) {
  const zones = skillsrvZoneName ?? []
  if (useScope === 'SKILLSRV') return zones.length === 1 ? `限【${zones[0]}】专区部分服务可用` : '限【特定服务可用】'
  if (!zones.length) return ALL_SERVICES
  return isFull || zones.length === 1 ? `限【${zones.join(',')}】可用` : '限【指定专区】可用'
}

/** "2025.03.09 - 2025.04.08". */
export const batchValidity = ({ startTime, endTime }: Pick<CouponRecord, 'startTime' | 'endTime'>) =>
  [startTime, endTime].map(date => date.replaceAll('-', '.')).join(' - ')

/** The wallet's validity line. A usable coupon counts down through its last day. */
export function walletValidity(coupon: Pick<CouponRecord, 'type' | 'startDt' | 'endDt'>, secondsLeft = 0) {
  if (coupon.type !== 'KSY') return { validity: `${coupon.startDt}-${coupon.endDt}` }
  if (secondsLeft <= 0) return { validity: '' }
  const { hasDays, time } = countdownText(secondsLeft)
  return hasDays ? { validity: `${coupon.endDt}前有效` } : { validity: `${time}后过期`, isUrgent: true }
}
