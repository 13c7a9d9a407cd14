/*
 * Serves the standard products: zones, lists, details and the guarantee text. Both lists run
 * through the same function and differ in how a product becomes an offer: with the caller's best
 * coupon, or with one given coupon. The offer carries the price that is then filtered, sorted and
 * shown, so these three agree.
 */
import type { StdsrvProductApi, StdsrvProductQuery } from '../../../src/api/stdsrvProduct'
import type { Input } from '../../input'
import type { Product } from '../../market/catalogue'
import { standardGoods } from '../../market/catalogue/discounts'
import { ensure } from '../../market/catalogue/texts'
import { applies, savingOf, type CouponOffer } from '../../market/coupons'
import { cheapest, toCoins } from '../../market/money'
import { paged } from '../../paging'
import { serve } from '../../routes'
import { contains, matches } from '../../search'
import { couponScoped, priceFilter, scopingCoupon } from './filters'
import { bestOffer, offerItem, type Offer } from './productOffers'

export default serve<StdsrvProductApi>(({ world }) => {
  const { catalogue, gamers } = world

  // The offer under one given coupon. The coupon is tested against each SKU's own price, so a
  // threshold of 200 skips a SKU at 28 and takes one at 238. If none qualifies the result is
  // undefined, and the product drops out of the list.
  function offerWith(coupon: CouponOffer, product: Product): Offer | undefined {
    const sku = cheapest(
      product.skus.filter(({ price }) => applies(coupon, { ...standardGoods(product), total: price })),
    )
    return sku && { product, sku, price: sku.price - savingOf(coupon, sku.price) }
  }

  function list(input: Input<StdsrvProductQuery>, offerOf: (product: Product) => Offer | undefined) {
    const isInBand = priceFilter(input.text('price'))
    // Without an order the factor is 0, so the comparison yields 0 throughout and the stable sort
    // keeps catalogue order.
    const direction = { '': 0, ASC: 1, DESC: -1 }[input.oneOf('orderType', ['', 'ASC', 'DESC'])]
    // The band is applied after offerOf, because it concerns the price after the coupon: 28 less
    // 10 belongs in "0-20". The cheaper checks on the product itself come first and spare the
    // pricing of products that do not match.
    const offers = [...catalogue.products.values()]
      .filter(
        ({ isTakenDown, zoneId, gameId, name }) =>
          !isTakenDown &&
          matches(input.text('zoneId'), zoneId) &&
          matches(input.text('gameId'), gameId) &&
          contains(name, input.text('searchKey')),
      )
      .flatMap(product => offerOf(product) ?? [])
      .filter(({ price }) => isInBand(price))
      .sort((a, b) => direction * (a.price - b.price))
    return paged(
      input,
      offers,
      ({ product }) => product.productId,
      offer => offerItem(world, offer),
    )
  }

  return {
    'POST /stdsrv/srvZone/getSrvZones': {
      public: ({ input }) => catalogue.zones.filter(({ gameId }) => matches(input.text('gameId'), gameId)),
    },
    'POST /stdsrv/product/pagedQuerySrvProduct': {
      public: ({ me, input }) => list(input, product => bestOffer(world, product, me)),
    },
    'POST /stdsrv/product/pagedQuerySrvProductByCouponId': {
      public: ({ input }) => {
        // The assertion holds because scopingCoupon returns undefined just for an empty id, and
        // must has refused that before.
        const coupon = scopingCoupon(world, input.must('couponId', '请选择优惠券'))!
        // Adds the coupon's description next to the page of rows.
        return list(input, product => offerWith(coupon, product)).with(couponScoped(coupon))
      },
    },
    'GET /stdsrv/product/getSrvProductInfo/:productId': {
      public: ({ me, input }) => {
        // Refuses an unknown product before an offer is computed. The skuList below shows list
        // prices; the coupon affects the item fields spread in first.
        const product = catalogue.mustProduct(input.text('productId'))
        return {
          ...offerItem(world, bestOffer(world, product, me)),
          nickName: gamers.get(product.sellerId ?? '')?.nickName,
          intro: product.intro,
          carouselImgs: product.carouselImgs.join(),
          srvImg: product.srvImgs.join(),
          skuList: product.skus.map(({ skuId, name, price, memberPrice, remark }) => ({
            skuId,
            name,
            price: toCoins(price),
            memberPrice: memberPrice && toCoins(memberPrice),
            remark,
          })),
        }
      },
    },
    'GET /stdsrv/product/getProductEnsure': { public: () => ensure },
  }
})
