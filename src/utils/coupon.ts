import type { CouponTerms } from '@/api/coupon'
import { money } from './money'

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
