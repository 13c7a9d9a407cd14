import type { StdsrvProductApi, StdsrvProductItem, StdsrvProductQuery } from '../../../src/api/stdsrvProduct'
import type { Input } from '../../input'
import type { Product, ProductSku } from '../../market/catalogue'
import { bestStandardCoupon, standardGoods } from '../../market/catalogue/discounts'
import { ensure } from '../../market/catalogue/texts'
import { applies, savingOf, type CouponOffer } from '../../market/coupons'
import { cheapest, toCoins, type Cents } from '../../market/money'
import { paged } from '../../paging'
import { serve } from '../../routes'
import { contains, matches } from '../../search'
import type { Gamer } from '../../world'
import { couponScoped, priceFilter, scopingCoupon } from './filters'

/** A product with the SKU whose price it advertises. */
interface Offer {
  product: Product
  sku: ProductSku
  /** After the coupon. */
  price: Cents
}

export default serve<StdsrvProductApi>(({ world }) => {
  const { catalogue, coupons, gamers } = world

  function bestOffer(product: Product, me?: Gamer): Offer {
    const sku = cheapest(product.skus)!
    return { product, sku, price: sku.price - (bestStandardCoupon(coupons, me?.gamerId, product, sku)?.saving ?? 0) }
  }

  function offerWith(coupon: CouponOffer, product: Product): Offer | undefined {
    const sku = cheapest(
      product.skus.filter(({ price }) => applies(coupon, { ...standardGoods(product), total: price })),
    )
    return sku && { product, sku, price: sku.price - savingOf(coupon, sku.price) }
  }

  const toItem = ({ product, sku, price }: Offer): StdsrvProductItem => ({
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

  function list(input: Input<StdsrvProductQuery>, offerOf: (product: Product) => Offer | undefined) {
    const isInBand = priceFilter(input.text('price'))
    const direction = { '': 0, ASC: 1, DESC: -1 }[input.oneOf('orderType', ['', 'ASC', 'DESC'])]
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
    return paged(input, offers, ({ product }) => product.productId, toItem)
  }

  return {
    'POST /stdsrv/srvZone/getSrvZones': {
      public: ({ input }) => catalogue.zones.filter(({ gameId }) => matches(input.text('gameId'), gameId)),
    },
    'POST /stdsrv/product/pagedQuerySrvProduct': {
      public: ({ me, input }) => list(input, product => bestOffer(product, me)),
    },
    'POST /stdsrv/product/pagedQuerySrvProductByCouponId': {
      public: ({ input }) => {
        const coupon = scopingCoupon(world, input.must('couponId', '请选择优惠券'))!
        return list(input, product => offerWith(coupon, product)).with(couponScoped(coupon))
      },
    },
    'GET /stdsrv/product/getSrvProductInfo/:productId': {
      public: ({ me, input }) => {
        const product = catalogue.mustProduct(input.text('productId'))
        return {
          ...toItem(bestOffer(product, me)),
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
