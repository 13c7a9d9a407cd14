import { DAY } from '../../clock'
import type { CouponOffer, Coupons } from '.'

const offers: Omit<CouponOffer, 'id' | 'lifetime'>[] = [
  { name: '陪练立减券', useType: 'C2CSRV', couponType: 'REDUCE', reduceAmount: 10_00, code: 'JIAN10' },
  { name: '陪练免单券', useType: 'C2CSRV', couponType: 'FREE', cap: 30_00, code: 'MIAN30' },
  { name: '服务八五折券', useType: 'STDSRV', couponType: 'DISCOUNT', discount: 85, code: 'ZHE85' },
]

export function seedCoupons(coupons: Coupons) {
  for (const offer of offers) {
    const id = String(600_001 + coupons.offers.size)
    coupons.offers.set(id, { id, lifetime: 30 * DAY, ...offer })
  }
}
