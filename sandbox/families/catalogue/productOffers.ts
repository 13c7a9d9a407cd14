/*
 * Picks the price a product advertises and turns it into a list item. The Offer keeps prices in
 * cents; offerItem converts them to coins.
 */
import type { StdsrvProductItem } from '../../../src/api/stdsrvProduct'
import type { Product, ProductSku } from '../../market/catalogue'
import { bestStandardCoupon } from '../../market/catalogue/discounts'
import { cheapest, toCoins, type Cents } from '../../market/money'
import type { Gamer, World } from '../../world'

/** A product with the SKU whose price it advertises. */
export interface Offer {
  product: Product
  sku: ProductSku
  /** After the coupon. */
  price: Cents
}

/**
 * The SKU is chosen by list price, before coupons are considered. A guest or a buyer without a
 * fitting coupon gets the list price. A product needs at least one SKU.
 */
export function bestOffer({ coupons }: World, product: Product, me?: Gamer): Offer {
  const sku = cheapest(product.skus)!
  return { product, sku, price: bestStandardCoupon(coupons, me?.gamerId, product, sku)?.price ?? sku.price }
}

/**
 * A price equal to the SKU's means no coupon helped, so hasCoupon is false and afterCouponPrice
 * null.
 */
export const offerItem = ({ catalogue }: World, { product, sku, price }: Offer): StdsrvProductItem => ({
  productId: product.productId,
  name: product.name,
  faceImg: product.faceImg,
  summary: product.summary,
  tagList: product.tags,
  onlineStatus: catalogue.sellersOfProduct(product.productId).length ? 'ON' : 'OFF',
  minPrice: toCoins(sku.price),
  minPriceSkuName: sku.name,
  memberPrice: sku.memberPrice && toCoins(sku.memberPrice),
  hasCoupon: price < sku.price,
  afterCouponPrice: price < sku.price ? toCoins(price) : null,
})
