/*
 * Serves the public list of sellers, each seller's page, a ticker of recent reviewed orders and
 * the reminder that asks a seller to come online. List and page share one summary, so status,
 * score and city agree between them. The list takes its offers from findSellers and turns cents
 * into coins only when a row is built. Reminder times live in a map inside this closure, apart
 * from the world's own data.
 */
import type { GamerProApi, GamerProListItem, GamerProSku } from '../../../src/api/gamerPro'
import { MINUTE } from '../../clock'
import type { Seller } from '../../market/catalogue'
import { bestStandardCoupon } from '../../market/catalogue/discounts'
import { average, repeatCustomersOf, starsOf } from '../../market/catalogue/reviews'
import { cheapest, toCoins } from '../../market/money'
import { statusTexts } from '../../market/catalogue/statusTexts'
import { paged } from '../../paging'
import { mustExist, Refusal } from '../../reply'
import { serve } from '../../routes'
import { tagGroups } from '../../world/tags'
import { couponScoped, scopingCoupon } from './filters'
import { cityOf, findSellers, type SellerOffer } from './sellerList'

const BROADCASTS = 10
const REMINDER_PAUSE = 10 * MINUTE

/**
 * Flattened once at load, so a seller's tags come out in the order of the groups, not in that of
 * the seller's own ids.
 */
const tags = tagGroups.flatMap(({ gamerTags }) => gamerTags)

/** The list of sellers and each one's page. */
export default serve<GamerProApi>(({ world }) => {
  const { catalogue, clock, coupons, gamers } = world
  const { follows, blocks } = world.community
  /** When a buyer last reminded a seller, by both ids. */
  const reminded = new Map<string, number>()

  // Routes that name a seller go through here, so an unknown id ends in a refusal before anything
  // else is read.
  const mustFind = (gamerId: string) => mustExist(catalogue.sellers.get(gamerId), '没有找到这位vazUZE')

  function summaryOf(seller: Seller) {
    const gamer = gamers.get(seller.gamerId)!
    // The cover falls back to the avatar, which works because avatar is bound earlier in the same
    // pattern; moving it behind coverImg would read it before it is set.
    const { gamerId, nickName, avatar, coverImg = avatar, voiceFile = '', voiceDuration = 0 } = gamer
    return {
      gamerId,
      nickName,
      sex: gamer.sex ?? ('' as const),
      city: cityOf(gamer),
      coverImg,
      voiceFile,
      voiceDuration,
      status: catalogue.statusOf(seller),
      score: average(starsOf(catalogue.reviews, gamerId)),
      repeatCustomerCount: repeatCustomersOf(catalogue.reviews, gamerId),
    }
  }

  // The tag is spread in as it stands, and isCoupon is derived from it, so the two can't disagree.
  function toItem({ seller, sku, price, tag }: SellerOffer): GamerProListItem {
    const summary = summaryOf(seller)
    return {
      ...summary,
      ...tag,
      statusDesc: statusTexts[summary.status],
      price: toCoins(price),
      skuType: `币/${sku.template.skuName}`,
      isCoupon: tag.discountType === 'coupon',
    }
  }

  /** One row for each product: the popup that it opens shows the other SKUs. */
  const standardSkus = ({ productIds }: Seller, buyerId?: string): GamerProSku[] =>
    [...catalogue.products.values()]
      .filter(({ productId, isTakenDown }) => !isTakenDown && productIds.includes(productId))
      .map(product => {
        // The assertion relies on each listed product having at least one SKU. The coupon is then
        // chosen for this cheapest SKU, so its price and the coupon price in the row belong
        // together.
        const sku = cheapest(product.skus)!
        const discount = bestStandardCoupon(coupons, buyerId, product, sku)
        return {
          skuId: sku.skuId,
          productId: product.productId,
          gameId: product.gameId,
          productName: product.name,
          skuName: sku.name,
          faceImg: product.faceImg,
          price: toCoins(sku.price),
          afterCouponPrice: discount ? toCoins(discount.price) : null,
          isUseCoupon: !!discount,
          couponId: discount?.coupon.id,
        }
      })

  return {
    'POST /stzAvuze/list': {
      public: ({ me, input }) => {
        // The same coupon both narrows the search and is reported beside the page, which tells the
        // app what the list was scoped to.
        const coupon = scopingCoupon(world, input.text('couponId'))
        const offers = findSellers(world, input, me?.gamerId, coupon)
        // Sellers are identified by gamerId for paging, and toItem serves as the mapper from an
        // offer to a row.
        return paged(input, offers, ({ seller }) => seller.gamerId, toItem).with(couponScoped(coupon))
      },
    },
    'GET /stzAvuze/:gamerId/info': {
      public: ({ me, input }) => {
        // The lookup through the sellers comes first: a gamer who exists but doesn't sell has no
        // page here.
        const seller = mustFind(input.text('gamerId'))
        const {
          gamerId,
          avatar,
          signature = '',
          tagIds = [],
          skillImgs = [],
          backgroundImgs,
        } = gamers.get(seller.gamerId)!
        // The viewer may be signed out. Then isMyself and isFollow are false, and the SKUs are
        // priced without a buyer id.
        return {
          ...summaryOf(seller),
          avatar,
          signTitle: seller.signTitle,
          isMyself: me?.gamerId === gamerId,
          isFollow: !!me && follows.has(me.gamerId, gamerId),
          fansCount: world.gamerHomes.fansOf(gamerId),
          intro: signature,
          gamerTags: tags.filter(({ gamerTagId }) => tagIds.includes(gamerTagId)).map(({ name }) => name),
          skillImgs,
          backgroundImgs,
          qvpCommentCount: catalogue.reviews.c2c.ofSeller(gamerId).length,
          skus: standardSkus(seller, me?.gamerId),
        }
      },
    },
    // Only orders with a review are announced: their buyers have already made them public.
    'GET /stzAvuze/getC2CSrvOrderBroadcast': {
      // Takes the first review that ofSeller lists for each seller, so one busy seller can't fill
      // the ticker. Sellers without reviews yield an empty array and vanish. The rest are sorted
      // by creation time, latest first, before the cut to ten.
      public: () =>
        [...catalogue.sellers.keys()]
          .flatMap(sellerId => catalogue.reviews.c2c.ofSeller(sellerId)[0] ?? [])
          .sort((a, b) => b.createdAt - a.createdAt)
          .slice(0, BROADCASTS)
          .map(({ buyerId, sellerId }) => ({
            customerAvatar: gamers.get(buyerId)!.avatar,
            customerNickName: gamers.get(buyerId)!.nickName,
            qvpNickName: gamers.get(sellerId)!.nickName,
          })),
    },
    'POST /stzAvuze/invite/:gamerId': ({ me, input }) => {
      // The id is taken from the seller found, not from the raw input, and is used for the checks,
      // the key and the message alike.
      const { gamerId } = mustFind(input.text('gamerId'))
      if (gamerId === me.gamerId) throw new Refusal('gamer.self', '不能提醒自己')
      // The seller comes first in the pair: what counts is whether the seller has blocked the
      // sender.
      if (blocks.has(gamerId, me.gamerId)) throw new Refusal('gamer.blocked', '暂时无法提醒TA')
      // The sender stands first, so a reminder in the other direction has a pause of its own.
      const pair = `${me.gamerId} ${gamerId}`
      // A repeat within the pause ends quietly, without a refusal or a second message. After a
      // reminder at minute 0, one at minute 9 is dropped and one at minute 10 goes out.
      if (clock.now() < (reminded.get(pair) ?? 0) + REMINDER_PAUSE) return
      // Stamped only when a reminder goes through, so repeated taps during the pause don't prolong
      // it.
      reminded.set(pair, clock.now())
      world.chat.sendText({ from: me.gamerId, to: gamerId }, '想找你下单,方便上线开启接单吗?')
    },
  }
})
