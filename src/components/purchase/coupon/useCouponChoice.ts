import { computed, reactive, ref } from 'vue'
import type { Id } from '@/api/common'
import type { OrderCoupon } from '@/api/coupon'
import { sameId } from '@/utils/sameId'
import { userStorage } from '@/utils/storage/userStorage'
import { view } from '@/utils/ui/viewUtil'
import { freeCouponRefusal, getTotalPrice, thresholdRefusal, type OrderLine } from '../priceRules'
import { useCouponList } from './useCouponList'

const STORED_COUPON = 'orderCoupon'

/** Shows the refusal, if there is one. */
function passes(refusal: string | undefined) {
  if (refusal) void view.showToast(refusal)
  return !refusal
}

/** The coupon and the price of a standard or skill service order. The caller loads the list and preselects. */
export function useCouponChoice(line: () => OrderLine) {
  const list = useCouponList()
  const showCoupon = ref(false)
  // Kept by id, so that a coupon that leaves the list is neither marked nor applied.
  const markedId = ref<Id>()
  const appliedId = ref<Id>()
  const find = (id?: Id) => list.couponList.value.find(({ couponId }) => sameId(couponId, id))
  const couponMsg = computed(() => find(appliedId.value))

  /** Applies and marks a coupon without any check. No id removes it. */
  function apply(couponId?: Id) {
    appliedId.value = markedId.value = couponId
  }

  /** Applies the coupon that another page left in the user's storage, once. */
  function applyStored() {
    const coupon = find(userStorage.getObject<{ couponId?: Id }>(STORED_COUPON)?.couponId)
    if (!coupon) return
    apply(coupon.couponId)
    userStorage.remove(STORED_COUPON)
  }

  const fits = (coupon?: OrderCoupon) =>
    !coupon || passes(thresholdRefusal(line(), coupon) ?? freeCouponRefusal(line(), coupon))

  function sureCoupon() {
    const coupon = find(markedId.value)
    if (!fits(coupon)) return
    apply(coupon?.couponId)
    showCoupon.value = false
  }

  /** After the prices were reloaded: removes a coupon whose threshold is no longer reached. */
  function checkThreshold() {
    if (couponMsg.value && !passes(thresholdRefusal(line(), couponMsg.value))) apply()
  }

  /** Before paying: the quantity may have changed since the coupon was applied. */
  const checkCoupon = () => fits(couponMsg.value)

  return reactive({
    ...list,
    showCoupon,
    markedId,
    couponMsg,
    discountData: computed(() => getTotalPrice(line(), couponMsg.value)),
    apply,
    applyStored,
    sureCoupon,
    checkThreshold,
    checkCoupon,
  })
}

export type CouponChoice = ReturnType<typeof useCouponChoice>
