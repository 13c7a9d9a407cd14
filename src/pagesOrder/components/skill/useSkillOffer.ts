import { computed, ref } from 'vue'
import { onHide } from '@shell/pages'
import type { Id } from '@/api/common'
import type { SkillsrvSpec } from '@/api/skillsrv'
import { useCouponChoice } from '@/components/purchase/coupon/useCouponChoice'
import { serviceOrderApi } from '@/components/service/serviceOrderApi'
import { useIsShown } from '@/composables/useIsShown'
import { useResource } from '@/composables/useResource'
import { isLogin } from '@/mixins/basics'
import { isRefusal, readError } from '@/utils/network/readError'
import { sameId } from '@/utils/sameId'

/** A skill service with the chosen option, the quantity, the coupon and the price. Read again on every show. */
export function useSkillOffer(skillsrvId: string) {
  const isShown = useIsShown()
  const isActive = () => isShown.value && isLogin.value

  /** Why the server doesn't offer the service. A request that got no answer can be retried instead. */
  const refusal = ref('')
  async function loadService(signal: AbortSignal) {
    try {
      return await serviceOrderApi.getSkillsrvDetailForCreateOrder(skillsrvId)
    } catch (error) {
      const { code, message } = readError(error)
      if (!isRefusal(error) || code === 'invalidticket') throw error
      if (!signal.aborted) refusal.value = message || '该服务暂时无法购买'
      return { data: undefined }
    }
  }
  const service = useResource(loadService, {
    enabled: isActive,
    onLoaded(info) {
      if (!info) return
      specId.value = spec.value?.id
      choice.checkThreshold()
    },
  })

  // Kept by id: the seller may add and drop options while the buyer is on another page.
  const specId = ref<Id>()
  const quantity = ref(1)
  const priceList = computed(() => service.data?.priceDesSpecs ?? [])
  const spec = computed(() => priceList.value.find(({ id }) => sameId(id, specId.value)) ?? priceList.value[0])

  const choice = useCouponChoice(() => ({ price: spec.value?.value ?? 0, quantity: quantity.value }))
  const coupons = useResource(() => serviceOrderApi.getKsyCouponForOrder(skillsrvId), {
    enabled: () => isActive() && !!service.data,
    onLoaded(list = []) {
      choice.setCouponList(list)
      choice.applyStored()
    },
  })
  onHide(choice.stopCountdowns)

  function chooseSpec({ id }: SkillsrvSpec) {
    if (id !== spec.value?.id) choice.apply()
    specId.value = id
  }

  return { service, refusal, priceList, spec, quantity, coupons, choice, chooseSpec }
}
