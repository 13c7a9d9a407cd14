/*
 * Finds the sellers that match a buyer's query and picks the one SKU that each is advertised with.
 * Sellers are filtered first, then their SKUs are priced for this buyer, and the cheapest offer
 * inside the price band stands for the seller. A scoping coupon replaces the usual discounts in
 * that pricing. The result is sorted but not paged, and keeps prices in cents for the caller to
 * convert.
 */
import type { PriceTag } from '../../../src/api/c2cSku'
import type { GamerProQuery } from '../../../src/api/gamerPro'
import type { Input } from '../../input'
import type { Seller, SellerSku } from '../../market/catalogue'
import { bestDiscount, c2cDiscounts, c2cGoods } from '../../market/catalogue/discounts'
import { starsOf } from '../../market/catalogue/reviews'
import { isOnSale, priceOf } from '../../market/catalogue/skus'
import { applies, savingOf, type CouponOffer } from '../../market/coupons'
import { cheapest, type Cents } from '../../market/money'
import { contains, matches } from '../../search'
import type { Gamer, World } from '../../world'
import { priceFilter } from './filters'
import { priceTag } from './rows'

/** A seller with the SKU whose price the card advertises. */
export interface SellerOffer {
  seller: Seller
  sku: SellerSku
  /** After the discount. */
  price: Cents
  /**
   * Describes the same discount that gave the price above, so the two have to be set together.
   */
  tag: PriceTag
}

/** The city in the profile, else the one that the network address tells. */
export const cityOf = ({ city, ipAddr }: Gamer) => city ?? ipAddr.split(' ')[1] ?? ''

/** The sellers with a SKU on sale that fits the query, each at the lowest such price. Those offline come last. */
export function findSellers(world: World, input: Input<GamerProQuery>, buyerId?: string, coupon?: CouponOffer) {
  const { catalogue, gamers } = world
  const isInBand = priceFilter(input.text('price'))
  // The sort code becomes a factor for the price difference: 1 puts low prices first, -1 high
  // ones. With 0 the difference vanishes and popularity decides.
  const direction = { '': 0, ZHPX: 0, DJPX: 1, GJPX: -1 }[input.oneOf('sort', ['', 'ZHPX', 'DJPX', 'GJPX'])]
  const sex = input.oneOf('sex', ['', 'M', 'F'])
  const keyword = input.text('keyword')

  // The id has to equal the keyword in full, while the nickname may merely contain it. The
  // recommend flag narrows the list to newcomers; without it, newcomers and others both pass.
  function isWanted({ gamerId, isNewcomer }: Seller) {
    const gamer = gamers.get(gamerId)!
    return (
      (gamerId === keyword || contains(gamer.nickName, keyword)) &&
      matches(sex, gamer.sex) &&
      matches(input.text('city'), cityOf(gamer)) &&
      (isNewcomer || !input.flag('isRecommend'))
    )
  }

  // Undefined means that the seller can't be offered under this coupon, and the caller then drops
  // the SKU.
  function offerOf(seller: Seller, sku: SellerSku): SellerOffer | undefined {
    const total = priceOf(sku)
    if (!coupon) {
      // Without a coupon the buyer's best discount sets the price, and the full price stands when
      // there is none.
      const discount = bestDiscount(c2cDiscounts(world, buyerId, sku))
      return { seller, sku, price: discount?.price ?? total, tag: priceTag(discount) }
    }
    // The seller must have joined the discount activity, and the coupon must fit this SKU at its
    // full price. Other discounts are not looked at here, so a coupon never stacks on one of them.
    if (!seller.isJoinedDiscountActivity || !applies(coupon, { ...c2cGoods(sku), total })) return undefined
    return { seller, sku, price: total - savingOf(coupon, total), tag: { discountType: 'coupon', discountMeta: '' } }
  }

  return [...catalogue.sellers.values()]
    .filter(isWanted)
    .flatMap(seller => {
      // SKUs that are off sale or of another game go first; the empty array makes flatMap skip
      // those that the coupon rules out.
      const offers = seller.skus
        .filter(sku => isOnSale(sku) && matches(input.text('gameId'), sku.template.gameId))
        .flatMap(sku => offerOf(seller, sku) ?? [])
      // The band is tested on the discounted price and before the cheapest is taken. A seller with
      // offers at 10 and 30 is therefore still found by a band of 20 to 40, and shown at 30. A
      // seller with nothing in the band is left out.
      const offer = cheapest(offers.filter(({ price }) => isInBand(price)))
      // This is the sum of the stars, not their average: three reviews of 4 give 12 and rank above
      // two of 5, which give 10. No reviews give 0.
      const popularity = starsOf(catalogue.reviews, seller.gamerId).reduce((sum, star) => sum + star, 0)
      return offer ? { ...offer, popularity } : []
    })
    .sort(
      (a, b) =>
        Number(b.seller.isC2cOpen) - Number(a.seller.isC2cOpen) ||
        direction * (a.price - b.price) ||
        b.popularity - a.popularity,
    )
}
