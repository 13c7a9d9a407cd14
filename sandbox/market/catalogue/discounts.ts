import { savingOf, type Coupon, type Coupons, type Goods } from '../coupons'
import type { Cents } from '../money'
import type { Catalogue } from '.'
import type { Product, ProductSku, SellerSku, SkillService } from './records'
import { firstOrderPriceOf, priceOf } from './skus'

interface Priced {
  /** What it is taken off: the regular price, or for a first order the base price, of which its rate is a part. */
  total: Cents
  saving: Cents
  /** What is left to pay. */
  price: Cents
}
interface CouponDiscount extends Priced {
  type: 'coupon'
  coupon: Coupon
}
interface FirstOrderDiscount extends Priced {
  type: 'first_order'
  /** Percent of the base price. */
  rate: number
}
export type Discount = FirstOrderDiscount | CouponDiscount

export const c2cGoods = ({ template, sellerId }: SellerSku): Goods => ({
  useType: 'C2CSRV',
  ids: { C2C_GAME: template.gameId, C2C_PROD: template.skuTemplateId, C2C_GAMER: sellerId },
})
export const standardGoods = ({ zoneId, productId }: Product): Goods => ({
  useType: 'STDSRV',
  ids: { STD_ZONE: zoneId, STD_PROD: productId },
})
export const skillGoods = ({ gameId, zoneId, skillsrvId }: SkillService): Goods => ({
  useType: 'SKILLSRV',
  ids: { CHANNEL: gameId, ZONE: zoneId, SKILLSRV: skillsrvId },
})

const priced = (total: Cents, price: Cents): Priced => ({ total, saving: total - price, price })

export const couponDiscounts = (coupons: Coupons, buyerId: string, goods: Goods, total: Cents): CouponDiscount[] =>
  coupons
    .usable(buyerId, { ...goods, total })
    .map(coupon => ({ type: 'coupon', ...priced(total, total - savingOf(coupon, total)), coupon }))

/** Every discount this buyer can have on a C2C SKU, the first-order one first. A guest counts as a new buyer. */
export function c2cDiscounts(
  { catalogue, coupons }: { catalogue: Catalogue; coupons: Coupons },
  buyerId: string | undefined,
  sku: SellerSku,
): Discount[] {
  const firstOrderPrice = firstOrderPriceOf(sku)
  const discounts: Discount[] = []
  if (firstOrderPrice !== undefined && !(buyerId && catalogue.hooks.hasOrdered(buyerId, sku.sellerId)))
    discounts.push({
      type: 'first_order',
      ...priced(sku.template.priceBase, firstOrderPrice),
      rate: sku.firstOrderDiscountRate!,
    })
  if (buyerId && catalogue.sellers.get(sku.sellerId)?.isJoinedDiscountActivity)
    discounts.push(...couponDiscounts(coupons, buyerId, c2cGoods(sku), priceOf(sku)))
  return discounts
}

/** The lowest price; the earlier one wins a tie. */
export const bestDiscount = <Kind extends Discount>(discounts: Kind[]) =>
  discounts.reduce<Kind | undefined>((best, next) => (next.price < (best?.price ?? Infinity) ? next : best), undefined)

/** The buyer's best coupon for a standard SKU. */
export const bestStandardCoupon = (coupons: Coupons, buyerId: string | undefined, product: Product, sku: ProductSku) =>
  buyerId ? bestDiscount(couponDiscounts(coupons, buyerId, standardGoods(product), sku.price)) : undefined

const LARGEST_SAVING = '-1'
export const FIRST_ORDER = '-2'

/** A buyer's choice is one of the two above, a coupon's id, or "" for none. */
export function chooseDiscount(discounts: Discount[], choice: string): Discount | undefined {
  if (choice === LARGEST_SAVING) return bestDiscount(discounts)
  return discounts.find(discount => (discount.type === 'coupon' ? discount.coupon.id : FIRST_ORDER) === choice)
}

/** 85 gives "8.5折". */
export const rateText = (rate: number) => `${rate / 10}折`
