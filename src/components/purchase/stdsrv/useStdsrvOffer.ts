import { computed, ref } from 'vue'
import { storage } from '@shell/storage'
import type { Id } from '@/api/common'
import { serviceOrderApi } from '@/components/service/serviceOrderApi'
import { useResource } from '@/composables/useResource'
import { storeKeys } from '@/config/constants'
import { readError } from '@/utils/network/readError'
import { sameId } from '@/utils/sameId'
import { useCouponChoice } from '../coupon/useCouponChoice'
import { preselectCoupon } from '../priceRules'

export interface BuyOptions {
  productId: Id
  /** Preselected, as is the coupon. */
  skuId?: Id
  couponId?: Id
  /** The order that is bought again. */
  orderId?: string
  /** The consultation that becomes the order. */
  consultingId?: string
}

/** A standard service with the chosen SKU, that SKU's coupons and the price. */
export function useStdsrvOffer({ productId, skuId, couponId }: BuyOptions) {
  const product = useResource(() => serviceOrderApi.getSrvProductInfo(productId), {
    onError(error) {
      // The service list drops this card when it is shown again.
      if (readError(error).code === 'data_not_found') storage.set(storeKeys.STDSRV_NOT_FOUND, productId)
    },
  })
  const chosenId = ref(skuId)
  const priceList = computed(() => product.data?.skuList ?? [])
  const sku = computed(() => priceList.value.find(sku => sameId(sku.skuId, chosenId.value)) ?? priceList.value.at(0))

  const choice = useCouponChoice(() => ({ price: sku.value?.price ?? 0, quantity: 1 }))
  let askedCouponId = couponId
  const coupons = useResource(() => serviceOrderApi.getKsyCouponForStdSrvOrder(sku.value?.skuId ?? ''), {
    key: () => sku.value?.skuId,
    enabled: () => !!sku.value,
    onLoaded(list = []) {
      choice.setCouponList(list)
      choice.apply(preselectCoupon(list, askedCouponId)?.couponId)
      if (sameId(choice.couponMsg?.couponId, askedCouponId)) askedCouponId = undefined
    },
  })

  function chooseSku(skuId: Id) {
    if (sameId(skuId, sku.value?.skuId)) return
    chosenId.value = skuId
    choice.setCouponList([])
  }

  /** Until the coupons are there, the price is about to change. */
  const isPriced = computed(() => !!sku.value && coupons.state !== 'loading')

  return { product, priceList, sku, coupons, choice, isPriced, chooseSku }
}
