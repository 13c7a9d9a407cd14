import { onScopeDispose, reactive, ref } from 'vue'
import type { OrderCoupon } from '@/api/coupon'
import { createCountdown, type CountdownText } from '@/utils/time/countDown'

/** The usable coupons, each with its countdown. A coupon leaves the list when it expires. */
export function useCouponList(onExpired?: (coupon: OrderCoupon) => void) {
  const couponList = ref<OrderCoupon[]>([])
  const countdowns = reactive(new Map<string, CountdownText>())
  let timers: { stop(): void }[] = []

  function startCountdown(coupon: OrderCoupon) {
    const timer = createCountdown(coupon.remainingTime, (text, ended) => {
      if (!ended) return void countdowns.set(coupon.couponId, text)
      couponList.value = couponList.value.filter(({ couponId }) => couponId !== coupon.couponId)
      onExpired?.(coupon)
    })
    timer.start()
    return timer
  }

  const stopCountdowns = () => timers.forEach(timer => timer.stop())
  onScopeDispose(stopCountdowns)

  function setCouponList(coupons: OrderCoupon[]) {
    stopCountdowns()
    countdowns.clear()
    couponList.value = coupons
    timers = coupons.map(startCountdown)
  }

  return { couponList, countdowns, setCouponList, stopCountdowns }
}
