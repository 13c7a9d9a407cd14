import { Refusal } from '../../reply'
import type { Cents } from '../money'
import type { RateRange, Seller, SellerSku, Template, TemplateChanges } from './records'
import { isOutdated, isWithin, skuIdOf } from './skus'

const SLOTS = [1, 2, 3, 4]

/** What a seller sets for one template. */
export type SkuSetting = Pick<
  SellerSku,
  'template' | 'customDiscountRate' | 'isUseFirstOrderDiscount' | 'firstOrderDiscountRate' | 'sort'
>

export const skusOfGame = ({ skus }: Seller, gameId: string) =>
  skus.filter(({ template }) => template.gameId === gameId)

function checkRate(rate: number | undefined, range: RateRange, what: string) {
  if (!Number.isInteger(rate) || !isWithin(rate, range))
    throw new Refusal('param.error', `${what}应为${range.join('-')}之间的整数`)
}

const hasRepeats = (values: unknown[]) => new Set(values).size < values.length

function checkSettings(settings: SkuSetting[]) {
  if (hasRepeats(settings.map(({ template }) => template))) throw new Refusal('param.error', '同一服务只能配置一次')
  for (const { template, customDiscountRate, isUseFirstOrderDiscount, firstOrderDiscountRate } of settings) {
    checkRate(customDiscountRate, template.customRates, `「${template.name}」的常规折扣`)
    if (isUseFirstOrderDiscount)
      checkRate(firstOrderDiscountRate, template.firstOrderRates, `「${template.name}」的首单折扣`)
  }
  const slots = settings.flatMap(({ sort }) => sort ?? [])
  if (hasRepeats(slots) || !slots.every(slot => SLOTS.includes(slot)))
    throw new Refusal('param.error', '推荐序号应为1至4,且不能重复')
}

/** What a buyer agrees to. */
const termsOf = (sku: SellerSku) =>
  [sku.isEnable, sku.customDiscountRate, sku.isUseFirstOrderDiscount && sku.firstOrderDiscountRate].join()

function update(sku: SellerSku, changes: Partial<SellerSku>) {
  const before = termsOf(sku)
  Object.assign(sku, changes)
  if (termsOf(sku) !== before) sku.skuVersion++
}

export function dropTips(seller: Seller, gameId: string) {
  seller.tips = seller.tips.filter(tip => tip.gameId !== gameId)
}

/** Replaces a seller's offer for one game. SKUs that are left out keep their rates but are disabled. */
export function saveSkus(seller: Seller, gameId: string, settings: SkuSetting[]) {
  checkSettings(settings)
  for (const sku of skusOfGame(seller, gameId))
    if (!settings.some(({ template }) => template === sku.template)) update(sku, { isEnable: false, sort: undefined })
  for (const setting of settings) {
    const saved = { ...setting, isEnable: true, changes: {} }
    const sku = seller.skus.find(({ template }) => template === setting.template)
    if (sku) update(sku, saved)
    else {
      const sellerId = seller.gamerId
      seller.skus.push({ ...saved, skuId: skuIdOf(sellerId, setting.template), skuVersion: 1, sellerId })
    }
  }
  dropTips(seller, gameId)
}

export const outdatedTip = ({ gameId, productName, name }: Template) => ({
  gameId,
  text: `【${productName}】的「${name}」折扣范围已调整,请重新配置`,
})

interface TemplateTerms {
  priceBase: Cents
  customRates: RateRange
  firstOrderRates: RateRange
}

const isRateRange = ([min, max]: RateRange) =>
  [min, max].every(Number.isInteger) && min >= 1 && min <= max && max <= 100

/**
 * Staff set new terms. A seller whose saved rate no longer fits is notified, and that SKU is off sale until it is saved
 * again.
 */
export function changeTemplate(template: Template, terms: TemplateTerms, sellers: Iterable<Seller>) {
  if (!isRateRange(terms.customRates) || !isRateRange(terms.firstOrderRates))
    throw new Refusal('param.error', '折扣范围应为1至100之间的整数,且下限不高于上限')
  const changes: TemplateChanges = {
    ...(terms.priceBase !== template.priceBase && { priceIsUpdate: true }),
    ...(String(terms.customRates) !== String(template.customRates) && { customDiscountRateIsUpdate: true }),
    ...(String(terms.firstOrderRates) !== String(template.firstOrderRates) && { firstOrderDiscountRateIsUpdate: true }),
  }
  if (!Object.keys(changes).length) return
  Object.assign(template, terms)
  for (const seller of sellers) {
    const sku = seller.skus.find(one => one.template === template)
    if (!sku) continue
    Object.assign(sku.changes, changes)
    sku.skuVersion++
    const tip = outdatedTip(template)
    seller.tips = seller.tips.filter(({ text }) => text !== tip.text)
    if (sku.isEnable && isOutdated(sku)) seller.tips.push(tip)
  }
}
