/*
 * Serves skill services: a short recommendation, the zones, a filtered and sorted list, and the
 * details before an order. A service has several specs with prices of their own, and its cheapest
 * spec stands for it in price filters and sorting. Sellers' names and avatars are looked up in the
 * world at each request, so they follow the current profile. Prices stay in cents until a response
 * is built.
 */
import type { RecommendedSkillsrv, SkillSrv, SkillsrvApi, SkillsrvSpec } from '../../../src/api/skillsrv'
import type { SkillService } from '../../market/catalogue'
import { skillGoods } from '../../market/catalogue/discounts'
import { applies, covers, type CouponOffer } from '../../market/coupons'
import { cheapest, toCoins } from '../../market/money'
import { paged } from '../../paging'
import { serve } from '../../routes'
import { matches } from '../../search'
import { couponScoped, priceFilter, scopingCoupon } from './filters'

/**
 * Needs at least one spec; a service without any would fail here.
 */
const lowestPrice = ({ specs }: SkillService) => cheapest(specs)!.price

/**
 * Keeps the specs in their stored order. A spec without a member price passes that absence on
 * instead of sending undefined through the conversion.
 */
const specsOf = ({ specs }: SkillService): SkillsrvSpec[] =>
  specs.map(({ id, fieldName, price, memberPrice }) => ({
    id,
    fieldName,
    value: toCoins(price),
    memberPrice: memberPrice && toCoins(memberPrice),
  }))

/** A higher quantity reaches any threshold; a free coupon has to fit a single unit. */
const accepts = (service: SkillService, coupon: CouponOffer) =>
  coupon.couponType === 'FREE'
    ? service.specs.some(({ price }) => applies(coupon, { ...skillGoods(service), total: price }))
    : covers(coupon, skillGoods(service))

export default serve<SkillsrvApi>(({ world }) => {
  const { catalogue, gamers, games } = world

  // The ids of the extra properties follow their position: the first gets 5, the second 6.
  // Reordering the properties therefore changes their ids. The service's own cover takes
  // precedence over the seller's avatar.
  function toSkillSrv(service: SkillService): SkillSrv {
    const { gamerId, nickName, avatar } = gamers.get(service.sellerId)!
    return {
      skillsrvId: service.skillsrvId,
      skillsrvName: service.name,
      gamerId,
      nickName,
      avatar: service.cover ?? avatar,
      tagNameList: service.tags,
      defaultDesc: service.description,
      propJsonDataDTO: {
        skillsrvInfo: [
          { id: 2, fieldName: '服务详情', value: service.detailImg },
          { id: 3, fieldName: '副标题', value: service.subtitle },
          ...service.properties.map(([fieldName, value], i) => ({ id: 5 + i, fieldName, value })),
        ],
        priceRuleInfo: specsOf(service),
      },
      orderWeekdayStr: service.weekdays.join(),
      canOrderCreateDt: service.hours,
      isOrder: service.isOrder,
      orderNum: service.orderNum,
    }
  }

  /** Members are shown the spec that has a member price. */
  function toRecommended(service: SkillService, isMember: boolean): RecommendedSkillsrv {
    const { skillsrvId, sellerId, tags, subtitle, specs } = service
    const { nickName, avatar } = gamers.get(sellerId)!
    // For a member this is the first spec with a member price, which needn't be the cheapest.
    // Anyone else, or a member where no spec has one, gets the cheapest. Its member price, if set,
    // is sent to non-members too.
    const { price, memberPrice, fieldName } = specs.find(spec => isMember && spec.memberPrice) ?? cheapest(specs)!
    return {
      skillsrvId,
      avatar,
      nickName,
      onlineStatus: catalogue.sellers.get(sellerId)?.isC2cOpen ? 'ON' : 'OFF',
      tagNameList: tags,
      defaultFieldDesc: subtitle,
      price: toCoins(price),
      memberPrice: memberPrice && toCoins(memberPrice),
      orderSku: `币/${fieldName}`,
    }
  }

  // The recommendation hides the caller's own services and those not open for orders, then takes
  // the four with the highest order count. Membership is read from the linked club account.
  return {
    'GET /skillsrv/getRecommendSkillsrv': ({ me }) =>
      [...catalogue.skillServices.values()]
        .filter(({ isTakenDown, isOrder, sellerId }) => !isTakenDown && isOrder && sellerId !== me.gamerId)
        .sort((a, b) => b.orderNum - a.orderNum)
        .slice(0, 4)
        .map(service => toRecommended(service, !!world.accounts.get(me.gamerId)?.linkedAccounts.club)),
    'POST /skillsrv/listSkillsrvZoneForSkillsrvList': { public: () => catalogue.skillZones },
    'POST /skillsrv/pageSkillsrvForAppHome': {
      public: ({ input }) => {
        const coupon = scopingCoupon(world, input.text('couponId'))
        // The band is tested against the cheapest spec alone: a service with specs at 10 and 50
        // isn't found by a band of 40 to 60.
        const isInBand = priceFilter(input.text('priceStr'))
        const sex = input.oneOf('sex', ['', 'M', 'F'])
        // Picks the function that yields the sort value. Without a chosen order it gives 0 for
        // each service, so the comparison falls through to the tie-breaker.
        const measure = { '': () => 0, price: lowestPrice, soldNum: ({ orderNum }: SkillService) => orderNum }[
          input.oneOf('orderBy', ['', 'price', 'soldNum'])
        ]
        // Anything but 'asc' sorts downwards, a missing value included.
        const direction = input.text('orderType') === 'asc' ? 1 : -1
        // Services closed for orders stay in this list, unlike in the recommendation. Being open
        // only breaks ties: at equal price or sales, the open one comes first.
        const found = [...catalogue.skillServices.values()]
          .filter(
            service =>
              !service.isTakenDown &&
              matches(input.text('zoneId'), service.zoneId) &&
              matches(input.text('gameId'), service.gameId) &&
              matches(sex, gamers.get(service.sellerId)!.sex) &&
              isInBand(lowestPrice(service)) &&
              (!coupon || accepts(service, coupon)),
          )
          .sort((a, b) => direction * (measure(a) - measure(b)) || Number(b.isOrder) - Number(a.isOrder))
        // The mapper runs through paged, which identifies rows by skillsrvId, and the coupon's
        // scope is attached to the page.
        return paged(input, found, 'skillsrvId', toSkillSrv).with(couponScoped(coupon))
      },
    },
    'GET /skillsrv/getSkillsrvDetailForSkillsrvList/:skillsrvId': {
      public: ({ input }) => toSkillSrv(catalogue.mustSkillService(input.text('skillsrvId'))),
    },
    'GET /skillsrv/getSkillsrvDetailForCreateOrderBefore/:skillsrvId': ({ input }) => {
      const service = catalogue.mustSkillService(input.text('skillsrvId'))
      // The response spells the field nickname in lower case, unlike the list, hence the renaming.
      const { gamerId, avatar, nickName: nickname } = gamers.get(service.sellerId)!
      return { gameName: games.get(service.gameId)!.name, gamerId, avatar, nickname, priceDesSpecs: specsOf(service) }
    },
  }
})
