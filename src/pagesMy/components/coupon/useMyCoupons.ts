import { useIntervalFn } from '@vueuse/core'
import { computed, ref } from 'vue'
import { onHide, onShow } from '@shell/pages'
import type { CouponState } from '@/api/coupon'
import { useIsShown } from '@/composables/useIsShown'
import { useResource } from '@/composables/useResource'
import { isLogin } from '@/mixins/basics'
import { walletValidity } from '@/utils/coupon'
import { http } from '@/utils/network/http'

/** The coupons of the chosen tab, requested again on every show. A usable one leaves the list when it expires. */
export function useMyCoupons(cardId: string) {
  const type = ref<CouponState>('KSY')
  const isShown = useIsShown()

  let loadedAt = 0
  const elapsed = ref(0)
  const tick = () => (elapsed.value = Math.round((Date.now() - loadedAt) / 1000))
  const clock = useIntervalFn(tick, 1000, { immediate: false })

  const list = useResource(() => http.get('/coupon/getMyCoupons', { cardId, type: type.value }), {
    enabled: () => isLogin.value && isShown.value,
    onLoaded() {
      loadedAt = Date.now()
      tick()
      if (isShown.value) clock.resume()
    },
  })
  onShow(() => {
    tick()
    clock.resume()
  })
  onHide(clock.pause)

  const coupons = computed(() =>
    (list.data ?? []).flatMap(coupon => {
      const isCounted = coupon.type === 'KSY' && coupon.remainingTime > 0
      const left = isCounted ? coupon.remainingTime - elapsed.value : 0
      return isCounted && left <= 0 ? [] : { coupon, ...walletValidity(coupon, left) }
    }),
  )

  function handleTabClick(tab: CouponState) {
    type.value = tab
    void list.reload()
  }

  return { type, list, coupons, handleTabClick }
}
