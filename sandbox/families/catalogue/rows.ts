/*
 * Turns catalogue records into the rows that buyers receive. A seller's SKU is read through its
 * template, priced for one buyer by picking the best of the discounts open to them, and converted
 * from internal cents to coins at the very end. The tag built from that discount is shared with
 * the seller list.
 */
import type { C2cGame, C2cSku, PriceTag } from '../../../src/api/c2cSku'
import type { SellerSku } from '../../market/catalogue'
import { bestDiscount, c2cDiscounts, rateText, type Discount } from '../../market/catalogue/discounts'
import { priceOf } from '../../market/catalogue/skus'
import { toCoins } from '../../market/money'
import type { World } from '../../world'

/** The games that have templates, in their order. */
export function c2cGames({ catalogue, games }: World): C2cGame[] {
  // Games come from the world's own map, so its order holds and a game with several templates
  // appears once.
  const sold = new Set([...catalogue.templates.values()].map(({ gameId }) => gameId))
  return [...games.values()]
    .filter(({ gameId }) => sold.has(gameId))
    .map(({ gameId, name, logo }) => ({ gameId, name, logo }))
}

/**
 * The rate text is given for a first-order discount alone; other types leave it empty, and no
 * discount gives 'none'.
 */
export const priceTag = (discount?: Discount): PriceTag => ({
  discountType: discount?.type ?? 'none',
  discountMeta: discount?.type === 'first_order' ? rateText(discount.rate) : '',
})

/** A SKU as this buyer sees it. */
export function c2cSku(world: World, sku: SellerSku, buyerId?: string): C2cSku {
  const { gameId, productName, name, productIntro, faceImg, skuName } = sku.template
  const discount = bestDiscount(c2cDiscounts(world, buyerId, sku))
  return {
    skuId: sku.skuId,
    gameId,
    productName,
    name,
    productIntro,
    faceImg,
    skuName,
    price: toCoins(priceOf(sku)),
    afterCouponPrice: discount ? toCoins(discount.price) : null,
    ...priceTag(discount),
  }
}
