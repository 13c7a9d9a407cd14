import { computed, ref } from 'vue'
import type { ShopProductDetail, ShopSku } from '@/api/product'
import { defaultSku, isDisabled, matchingSku, readSpecs, stringToJson } from './skuSpec'

/** The SKU and the quantity that a buyer chooses. Begins with the default SKU. */
export function useSkuChooser(detail: ShopProductDetail, onChoice: (sku: ShopSku) => void) {
  const { skuList = [] } = detail
  const specList = readSpecs(detail.specJson)

  /** Shown and bought. Stays while a choice is open. */
  const currentSku = ref(defaultSku(skuList))
  const currentSkuSpec = ref(stringToJson(currentSku.value?.spec))
  const minNum = detail.minBuyQuantity || 1
  const maxNum = detail.buyLimitNum || 9999
  const quantity = ref(minNum)

  const options = computed(() =>
    specList.map(({ name, value: values }) => ({
      name,
      values: values.map(value => ({
        value,
        isActive: !!value && currentSkuSpec.value[name] === value,
        isDisabled: isDisabled(skuList, specList, currentSkuSpec.value, name, value),
      })),
    })),
  )

  function checkSku(name: string, value: string) {
    const isChosen = currentSkuSpec.value[name] === value
    currentSkuSpec.value[name] = isChosen ? '' : value
    const match = isChosen ? undefined : matchingSku(skuList, currentSkuSpec.value)
    if (!match) return
    currentSku.value = match
    onChoice(match)
  }

  /** Why the choice can't be bought; empty if it can. */
  function problem(): string {
    const names = [...Object.keys(currentSkuSpec.value), ...specList.map(({ name }) => name)]
    const open = specList.length ? names.find(name => !currentSkuSpec.value[name]) : undefined
    if (open) return `请选择${open}`
    // A value that no SKU has can be chosen where there is only one choice.
    const isMade = !specList.length || matchingSku(skuList, currentSkuSpec.value) === currentSku.value
    return isMade && currentSku.value && quantity.value <= currentSku.value.stocks ? '' : '库存不足'
  }

  return { options, currentSku, quantity, minNum, maxNum, checkSku, problem }
}
