import { percentOf } from '../money'
import type { RateRange, SellerSku, Template } from './records'

export const skuIdOf = (sellerId: string, { skuTemplateId }: Template) => `${skuTemplateId}${sellerId}`

/** The regular price, in hundredths. */
export const priceOf = (sku: SellerSku) => percentOf(sku.template.priceBase, sku.customDiscountRate)

/** The price of a buyer's first order, in hundredths; offered only where it beats the regular one. */
export function firstOrderPriceOf(sku: SellerSku): number | undefined {
  if (!sku.isUseFirstOrderDiscount || sku.firstOrderDiscountRate === undefined) return undefined
  const price = percentOf(sku.template.priceBase, sku.firstOrderDiscountRate)
  return price < priceOf(sku) ? price : undefined
}

export const isWithin = (rate: number | undefined, [min, max]: RateRange) =>
  rate !== undefined && rate >= min && rate <= max

export const isCustomRateOut = (sku: SellerSku) => !isWithin(sku.customDiscountRate, sku.template.customRates)

export const isFirstOrderRateOut = (sku: SellerSku) =>
  sku.isUseFirstOrderDiscount && !isWithin(sku.firstOrderDiscountRate, sku.template.firstOrderRates)

/** A saved rate has left the template's range. */
export const isOutdated = (sku: SellerSku) => isCustomRateOut(sku) || isFirstOrderRateOut(sku)

export const isOnSale = (sku: SellerSku) => sku.isEnable && !isOutdated(sku)
