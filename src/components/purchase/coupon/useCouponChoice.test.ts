import { afterEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { toast } from '@shell/dialogs'
import type { OrderCoupon } from '@/api/coupon'
import { userStorage } from '@/utils/storage/userStorage'
import { inScope } from '../../../../tests/inScope'
import { coupon } from '../../../../tests/orders/coupon'
import { useCouponChoice } from './useCouponChoice'

afterEach(() => vi.useRealTimers())

async function choose(...coupons: OrderCoupon[]) {
  const line = reactive({ price: 20, quantity: 1 })
  const { result: choice } = await inScope(() => useCouponChoice(() => line))
  vi.useFakeTimers()
  choice.setCouponList(coupons)
  return { choice, line }
}

it('stays with its coupon when an earlier one expires, and goes back to the full price when its own does', async () => {
  const { choice } = await choose(
    coupon({ remainingTime: 2 }),
    coupon({ couponId: 'c2', remainingTime: 4 }),
    coupon({ couponId: 'c3' }),
  )
  choice.apply('c2')
  vi.advanceTimersByTime(2000)
  expect([choice.couponMsg?.couponId, choice.discountData.payTotal]).toEqual(['c2', '15'])
  vi.advanceTimersByTime(2000)
  expect([choice.couponMsg, choice.discountData.payTotal]).toEqual([undefined, '20'])
  expect(choice.couponList.map(({ couponId }) => couponId)).toEqual(['c3'])
})

it('applies a marked coupon only when the order reaches its threshold, and drops it at lower prices', async () => {
  const { choice, line } = await choose(coupon({ minAmount: 40 }))
  Object.assign(choice, { showCoupon: true, markedId: 'c1' })
  choice.sureCoupon()
  expect([toast.title, choice.showCoupon, choice.couponMsg]).toEqual(['未达到优惠券使用门槛～', true, undefined])

  line.quantity = 2
  choice.sureCoupon()
  choice.checkThreshold()
  expect([choice.showCoupon, choice.discountData.payTotal]).toEqual([false, '35'])

  line.price = 19
  choice.checkThreshold()
  expect(choice.discountData.payTotal).toBe('38')
})

it('takes a stored coupon once, and checks a free one again before paying', async () => {
  const { choice, line } = await choose(coupon({ couponType: 'FREE' }))
  userStorage.setObject('orderCoupon', { couponId: 'c1' })
  choice.applyStored()
  expect(userStorage.getObject('orderCoupon')).toBeNull()
  expect(choice.checkCoupon()).toBe(true)
  line.quantity = 2
  expect([choice.checkCoupon(), toast.title]).toEqual([false, '免单券最多只可购买一单'])
})
