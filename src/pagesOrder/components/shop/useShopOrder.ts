import { computed, reactive, ref, shallowRef, watch } from 'vue'
import type { GameInfo } from '@/api/game'
import type { MvDefaultRoleInfo, MvGameRole } from '@/api/member'
import type { ShopOrderPriceCalc, ShopOrderPriceItem, ShopOrderProduct } from '@/api/shopOrder'
import { useResource } from '@/composables/useResource'
import { money, sumMoney } from '@/utils/money'
import { http } from '@/utils/network/http'
import { requireData } from '@/utils/network/requireData'
import { sameId } from '@/utils/sameId'
import { gameListCache } from '@/utils/storage/gameListCache'

/** Reads the `products` of a link; nothing if it is not a list of SKUs with quantities. */
export function readProducts(text = ''): ShopOrderProduct[] {
  try {
    const list = JSON.parse(text) as Partial<ShopOrderProduct>[]
    return list.map(({ skuId, quantity }) => {
      if (!skuId || !Number.isInteger(quantity) || quantity! < 1) throw new TypeError('not an order')
      return { skuId, quantity: quantity! }
    })
  } catch {
    return []
  }
}

export const needsRole = ({ inputType }: ShopOrderPriceItem) => inputType === 'mv_server_role'
export const maxQuantity = ({ buyLimitNum }: ShopOrderPriceItem) => buyLimitNum || 9999

/** The discounts that were granted. */
export function discountsOf(price: ShopOrderPriceCalc) {
  const all: [label: string, amount: number | string][] = [
    ['会员卡优惠', price.totalMemberCardDiscountAmount],
    ['活动优惠', price.totalCampaignDiscountAmount],
    ['优惠券', price.totalCouponDiscountAmount],
  ]
  return all.filter(([, amount]) => money(amount).gt(0))
}

/** An order before it is placed. The server prices every change of a quantity. */
export function useShopOrder(ordered: ShopOrderProduct[]) {
  /** As the boxes show them. Replaced, never changed, so that `priced` can be told apart. */
  const products = shallowRef(ordered)
  const priced = shallowRef<ShopOrderProduct[]>()
  const calcPrice = useResource(
    () => http.post('/shopOrder/calcPrice', { products: products.value }).then(requireData),
    {
      enabled: () => ordered.length > 0,
      onLoaded(price) {
        // The server may price another quantity, and that is what will be ordered.
        products.value = products.value.map(one => ({
          ...one,
          quantity: price?.orderPriceItems?.find(({ skuId }) => sameId(skuId, one.skuId))?.quantity ?? one.quantity,
        }))
        priced.value = products.value
      },
      onError: () => (products.value = priced.value ?? products.value),
    },
  )
  const productList = computed<ShopOrderPriceItem[]>(shown => {
    const items = calcPrice.data?.orderPriceItems
    return items?.length ? items : (shown ?? [])
  })
  const quantityOf = ({ skuId }: ShopOrderPriceItem) => products.value.find(one => sameId(one.skuId, skuId))?.quantity

  function quantityChange(item: ShopOrderPriceItem, value: number) {
    const quantity = Math.min(value, maxQuantity(item))
    // A field that is being typed in may be empty.
    if (!quantity || quantity === quantityOf(item)) return
    products.value = products.value.map(one => (sameId(one.skuId, item.skuId) ? { ...one, quantity } : one))
    void calcPrice.refreshNow()
  }

  const discountAmount = computed(() =>
    sumMoney(calcPrice.data ? discountsOf(calcPrice.data).map(([, amount]) => amount) : []),
  )
  const isOverLimit = computed(() => {
    const isLimitBuy = productList.value.some(({ buyLimitStrategy }) => buyLimitStrategy && buyLimitStrategy !== 'NONE')
    return isLimitBuy && productList.value.reduce((sum, item) => sum + (item.availableBuyNum ?? 0), 0) <= 0
  })

  const roles = useOrderRoles(() => productList.value.find(needsRole)?.gameId)
  /** The amount shown is that of the quantities shown, and the buyer's default role has been read. */
  const isReady = computed(
    () =>
      priced.value === products.value &&
      productList.value.length > 0 &&
      productList.value.every(item => roles.gamerBindData(item)),
  )

  return reactive({
    calcPrice,
    isReady,
    productList,
    quantityOf,
    quantityChange,
    discountAmount,
    isOverLimit,
    ...roles,
  })
}

/** Who gets the goods: the default role of the order's game, unless another is chosen for a product. */
function useOrderRoles(gameId: () => string | undefined) {
  const saved = useResource(() => http.get('/morvane/getMvUserDefaultInfo/:gameId', { gameId: gameId() ?? '' }), {
    key: gameId,
    enabled: () => !!gameId(),
  })
  const game = ref<GameInfo>()
  watch(
    () => saved.state === 'empty' || saved.state === 'failed',
    isMissing => {
      if (isMissing) void gameListCache.syncGame(gameId() ?? '', found => (game.value ??= found))
    },
  )

  const chosen = reactive(new Map<string, MvGameRole>())
  /** Undefined while the default role is being read. */
  function gamerBindData({ skuId }: ShopOrderPriceItem): Partial<MvDefaultRoleInfo> | undefined {
    const role = chosen.get(String(skuId))
    return role || saved.state !== 'loading' ? { gameLogo: game.value?.logo, ...saved.data, ...role } : undefined
  }
  /** The role as an order stores it: field by field. */
  const inputJson = ({ skuId }: ShopOrderPriceItem) =>
    Object.entries(chosen.get(String(skuId)) ?? saved.data ?? {}).map(([code, value]) => ({ code, value }))
  return {
    gamerBindData,
    inputJson,
    bindRole: ({ skuId }: ShopOrderPriceItem, role: MvGameRole) => chosen.set(String(skuId), role),
  }
}
