import type { C2cSkuConfig, C2cSkuTemplate } from '@/api/c2cSrvconf'
import { money } from '@/utils/money'

/** A whole percentage, or an empty field. */
export type Rate = number | ''
export type RateRange = readonly [min: number, max: number]

/** What the editor holds for one SKU. */
export interface SkuForm {
  normalRate: Rate
  isOpenFirst: boolean
  firstRate: Rate
  isRecommend: boolean
  sort: C2cSkuConfig['sort']
}

/** With all its decimals: 12.5 at 85% is 10.625. */
export const priceAt = (priceBase: number, rate: number) => money(priceBase).times(rate).div(100).toNumber()

/** Only the digits count: "085" and "8.5" are both 85. */
export function readRate(text: string): Rate {
  const digits = text.replace(/\D/g, '').replace(/^0+(?=\d)/, '')
  return digits ? Number(digits.slice(0, 3)) : ''
}

export const clampRate = (rate: Rate, [min, max]: RateRange) => Math.min(Math.max(rate || 0, min), max)

export const normalRange = (sku: C2cSkuTemplate): RateRange => [sku.customDiscountRateMin, sku.customDiscountRateMax]
export const firstRange = (sku: C2cSkuTemplate): RateRange => [
  sku.firstOrderDiscountRateMin,
  sku.firstOrderDiscountRateMax,
]

/** A setting's prices may date from before the platform changed the base price. */
export function withCurrentPrices(sku: C2cSkuTemplate): C2cSkuTemplate {
  const { priceBase, srvC2cSku: setting } = sku
  if (!setting?.priceIsUpdate) return sku
  const price = priceAt(priceBase, setting.customDiscountRate)
  const firstOrderPrice = priceAt(priceBase, setting.firstOrderDiscountRate || 100)
  return { ...sku, srvC2cSku: { ...setting, price, firstOrderPrice } }
}

export const formOf = (setting?: C2cSkuConfig): SkuForm => ({
  normalRate: setting?.customDiscountRate || '',
  isOpenFirst: !!setting?.isUseFirstOrderDiscount,
  firstRate: setting?.firstOrderDiscountRate || '',
  isRecommend: !!setting?.isRecommend,
  sort: setting?.sort || '',
})

/** What must still be filled in, as a toast. */
export function formProblem({ normalRate, isOpenFirst, firstRate }: SkuForm) {
  if (normalRate === '') return '请填写常规折扣范围'
  if (isOpenFirst && firstRate === '') return '请填写首单折扣范围'
}

/** Clamps both rates: a field that still has the focus hasn't done so yet. */
export function toSetting(sku: C2cSkuTemplate, form: SkuForm): C2cSkuConfig {
  const normalRate = clampRate(form.normalRate, normalRange(sku))
  const firstRate = form.firstRate === '' ? '' : clampRate(form.firstRate, firstRange(sku))
  return {
    skuTemplateId: sku.skuTemplateId,
    isEnable: true,
    customDiscountRate: normalRate,
    price: priceAt(sku.priceBase, normalRate),
    isUseFirstOrderDiscount: form.isOpenFirst,
    firstOrderDiscountRate: firstRate,
    firstOrderPrice: priceAt(sku.priceBase, firstRate === '' ? 100 : firstRate),
    isRecommend: form.isRecommend,
    sort: form.isRecommend ? form.sort : '',
    priceLevel: sku.priceLevel,
    isEdit: true,
  }
}
