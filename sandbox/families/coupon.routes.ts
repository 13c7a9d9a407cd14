import type { CouponApi } from '../../src/api/coupon'
import { skillGoods, standardGoods } from '../market/catalogue/discounts'
import type { Coupon } from '../market/coupons'
import { couponRecord, orderCoupon } from '../market/coupons/rows'
import { toCoins } from '../market/money'
import { mustExist } from '../reply'
import { serve } from '../routes'

export default serve<CouponApi>(({ world: { catalogue, clock, coupons } }) => {
  const toRecord = (coupon: Coupon) => couponRecord(coupon, coupons.stateOf(coupon), clock)

  return {
    'GET /coupon/getMyCoupons': ({ me, input }) => {
      const [type, cardId] = [input.oneOf('type', ['KSY', 'YSY', 'BKY']), input.text('cardId')]
      return coupons
        .ownedBy(me.gamerId)
        .filter(coupon => coupons.stateOf(coupon) === type && (!cardId || coupon.cardId === cardId))
        .map(toRecord)
    },
    'POST /coupon/couponRedemption/:code': ({ me, input }) =>
      toRecord(coupons.redeem(me.gamerId, input.must('code', '请输入兑换码'))),

    'GET /coupon/getCouponsByBatch/:batchId': {
      public: ({ me, input }) => coupons.ofBatch(input.must('batchId'), me?.gamerId).map(toRecord),
    },

    'GET /coupon/getCoupon/:couponGrantId': {
      public: ({ input }) => {
        const offer = coupons.mustClaimable(input.must('couponGrantId'))
        const { id, couponType, reduceAmount = 0, discount = 0, name } = offer
        return { couponId: id, couponType, amount: toCoins(reduceAmount), discount, name }
      },
    },
    'POST /coupon/gamerReceiveCoupon/:couponId': ({ me, input }) =>
      coupons.receive(me.gamerId, coupons.mustClaimable(input.must('couponId'))).id,

    'POST /coupon/getKsyCouponForOrder': ({ me, input }) => {
      const service = catalogue.mustSkillService(input.must('skillsrvId'))
      return coupons
        .covering(me.gamerId, skillGoods(service))
        .map(coupon => orderCoupon(coupon, service.specs[0]!.price, clock))
    },
    'POST /coupon/getKsyCouponForStdSrvOrder': ({ me, input }) => {
      const sku = mustExist(catalogue.productSku(input.must('skuId')), '该服务已下架')
      return coupons
        .usable(me.gamerId, { ...standardGoods(catalogue.mustProduct(sku.productId)), total: sku.price })
        .map(coupon => orderCoupon(coupon, sku.price, clock))
    },
  }
})
