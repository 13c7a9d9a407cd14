// @vitest-environment node
import { expect, test } from 'vitest'
import { applies, savingOf, type CouponOffer, type Purchase } from './rules'

const zone = { type: 'ZONE', names: { 451: '' } } as const

test.each<[Partial<CouponOffer>, Partial<Purchase>, saving: number | false]>([
  [{ couponType: 'REDUCE', reduceAmount: 30_00 }, { total: 20_00 }, 20_00],
  [{ couponType: 'REDUCE', reduceAmount: 5_00, minAmount: 100_00 }, { total: 100_00 }, 5_00],
  [{ couponType: 'REDUCE', reduceAmount: 5_00, minAmount: 100_00 }, { total: 99_99 }, false],
  [{ couponType: 'DISCOUNT', discount: 80, cap: 5_00 }, { total: 100_00 }, 5_00],
  // 8.415 is charged as 8.41.
  [{ couponType: 'DISCOUNT', discount: 85 }, { total: 9_90 }, 1_49],
  [{ cap: 30_00 }, { total: 30_00 }, 30_00],
  [{ cap: 30_00 }, { total: 50_00 }, false],
  [{ cap: 30_00, useType: 'C2CSRV' }, { total: 50_00, useType: 'C2CSRV' }, 30_00],
  [{}, { quantity: 2 }, false],
  [{}, { useType: 'STDSRV' }, false],
  [{ scope: zone }, { ids: { ZONE: '451' } }, 10_00],
  [{ scope: zone }, { ids: { ZONE: '452', SKILLSRV: '451' } }, false],
])('%o on %o saves %s', (terms, bought, saving) => {
  const offer: CouponOffer = { id: '', name: '', couponType: 'FREE', useType: 'SKILLSRV', lifetime: 0, ...terms }
  const purchase: Purchase = { useType: 'SKILLSRV', ids: {}, total: 10_00, ...bought }
  expect(applies(offer, purchase) && savingOf(offer, purchase.total)).toBe(saving)
})
