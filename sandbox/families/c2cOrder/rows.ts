/*
 * Turns orders and price quotes into the rows that the C2C order API answers with. toOrder starts
 * from a stored order and the side that looks at it, fetches buyer, seller and review from the
 * world, and merges in the parts built by statusOf, toAmounts and toRefundInfo. toPrepared does
 * the same for a quote, before an order exists. Nothing here changes the world: the state of an
 * order is read, and texts, countdowns and amounts are derived from it at the time of the call.
 * Amounts pass through formatCoins and times through the date helpers on their way out.
 */
import type { C2cCountDownInfo, C2cOrder, C2cOrderPrepare, C2cRefundInfo } from '../../../src/api/c2cOrder'
import { formatDateTime, formatIfSet } from '../../dates'
import { causeTexts, isReturned, stateNames, type Order, type Side, type State } from '../../market/c2c/order'
import type { Quote } from '../../market/c2c/pricing'
import { bestDiscount, rateText } from '../../market/catalogue/discounts'
import { orderCoupon } from '../../market/coupons/rows'
import { formatCoins, serviceFeeOf } from '../../market/money'
import type { World } from '../../world'

/**
 * The wording for each state and side. A placeholder such as {acceptOrderDdl} is sent as it
 * stands; the time left travels beside it in countDownInfo. Since the type is a full Record, a new
 * State does not compile until both sides have a text.
 */
const notes: Record<State, Record<Side, string>> = {
  MATCH: {
    buyer: '等待vez接单，{acceptOrderDdl}后未接单将自动取消',
    seller: '请在{acceptOrderDdl}内接单，超时将自动取消',
  },
  SERVICE: { buyer: 'vez已接单，去聊天里约个时间吧', seller: '请在接单后24小时内完成服务并上传凭证' },
  COMPLETE: { buyer: 'vez已上传服务凭证，24小时内未确认将自动完成', seller: '等待客户确认，24小时内未确认将自动完成' },
  FINISH: { buyer: '服务已完成，期待下次再见', seller: '服务已完成，收入在完成72小时后结算' },
  CANCEL: { buyer: 'V币已原路退回', seller: 'V币已退回给客户' },
  REFUND: { buyer: 'V币已原路退回', seller: 'V币已退回给客户' },
  PENDING_REFUND: {
    buyer: '退款申请已提交\nvez在{refundProcessDdl}内未处理将自动退款',
    seller: '客户申请了退款\n请在{refundProcessDdl}内处理，超时将自动同意',
  },
  REJECT_REFUND: {
    buyer: 'vez拒绝了退款\n可在{appealDdl}内申诉，超时订单将自动完成',
    seller: '你已拒绝退款\n客户在{appealDdl}内未申诉，订单将自动完成',
  },
  APPEAL: { buyer: '客服正在处理你的申诉，请耐心等待', seller: '客户发起了申诉，客服正在处理' },
}

/**
 * The states whose note holds a placeholder. The key is the placeholder's name plus "Seconds", so
 * {appealDdl} goes with appealDdlSeconds; rename one and the other must follow.
 */
const countdowns: Partial<Record<State, keyof C2cCountDownInfo>> = {
  MATCH: 'acceptOrderDdlSeconds',
  PENDING_REFUND: 'refundProcessDdlSeconds',
  REJECT_REFUND: 'appealDdlSeconds',
}

/**
 * Splits one internal state into the API's two fields. The three states of an open refund share
 * the status REFUND_APPLY and differ in refundStatus.
 */
export function statusOf({ state, refund }: Order): Pick<C2cOrder, 'status' | 'refundStatus'> {
  if (state === 'PENDING_REFUND' || state === 'REJECT_REFUND' || state === 'APPEAL')
    return { status: 'REFUND_APPLY', refundStatus: state }
  // Outside an open refund, refundStatus stays undefined if none was ever requested. Otherwise it
  // tells how the request ended: an order in REFUND gives REFUND, while one that went on to FINISH
  // gives CANCEL.
  return { status: state, refundStatus: refund && (state === 'REFUND' ? 'REFUND' : 'CANCEL') }
}

function toRefundInfo({ state, enteredAt, refund, rejection, appeal }: Order): C2cRefundInfo | undefined {
  if (!refund) return undefined
  // The decision exists once an appeal has been ruled on. The result is then read from the state,
  // so a decided order in REFUND reports SUPPORT_BUYER and one in another state SUPPORT_SELLER.
  // For the same reason refundDt can use enteredAt: in REFUND that is when the refund took effect.
  const { decision } = refund
  return {
    refundReason: refund.reason,
    refundReasonDesc: refund.content,
    createDt: formatDateTime(refund.createdAt),
    refundDt: state === 'REFUND' ? formatDateTime(enteredAt) : undefined,
    rejectReason: rejection?.reason,
    rejectReasonDesc: rejection?.text,
    rejectImg: rejection?.images,
    rejectDt: formatIfSet(rejection?.at),
    appealReason: appeal?.reason,
    appealReasonDesc: appeal?.text,
    appealImg: appeal?.images,
    appealDt: formatIfSet(appeal?.at),
    appealResult: decision && (state === 'REFUND' ? 'SUPPORT_BUYER' : 'SUPPORT_SELLER'),
    appealOpReasonDesc: decision?.remark,
    appealOpDt: formatIfSet(decision?.at),
  }
}

function toAmounts(order: Order) {
  const { total, discount, hold } = order
  // Undefined without a discount, which leaves totalDiscountAmount undefined too. The two spreads
  // below add their fields just for the matching discount type, so a coupon and a first-order
  // discount do not appear together.
  const saving = discount && formatCoins(discount.saving)
  // Money that went back to the buyer earns the seller nothing, so fee and revenue are worked out
  // from 0. payAmount still shows what was held. Both figures are subtracted before formatting,
  // while they are plain numbers.
  const earned = isReturned(order) ? 0 : hold.amount
  return {
    unitPrice: formatCoins(total),
    totalPrice: formatCoins(total),
    ...(discount?.type === 'coupon' && { couponId: discount.coupon.id, couponAmount: saving }),
    ...(discount?.type === 'first_order' && {
      firstOrderDiscountAmount: saving,
      discountMeta: rateText(discount.rate),
    }),
    totalDiscountAmount: saving,
    payAmount: formatCoins(hold.amount),
    serviceFee: formatCoins(serviceFeeOf(earned)),
    qvpRevenue: formatCoins(earned - serviceFeeOf(earned)),
  } satisfies Partial<C2cOrder>
}

/** An order as one of its sides sees it. */
export function toOrder(world: World, order: Order, side: Side): C2cOrder {
  const { orderId, state, cause, proof, deadline } = order
  // Both sides must still be in world.gamers; a missing one would throw as soon as its gamerId is
  // read below.
  const buyer = world.gamers.get(order.buyerId)!
  const seller = world.gamers.get(order.sellerId)!
  const review = world.catalogue.reviews.c2c.ofOrder(orderId)
  // Undefined for states without a countdown. The answer then carries an empty countDownInfo, as
  // it does when the order has no deadline. The same deadline also fills the refund date that fits
  // the state, reject or appeal, and leaves the other undefined.
  const countdown = countdowns[state]
  return {
    orderId,
    ...statusOf(order),
    statusDes: stateNames[state],
    note: (cause ? `${causeTexts[cause]}，` : '') + notes[state][side],
    countDownInfo: countdown && deadline ? { [countdown]: world.clock.secondsUntil(deadline.due) } : {},
    createDt: formatDateTime(order.createdAt),
    srvSkuId: order.skuId,
    srvSkuName: order.skuName,
    srvProductName: order.productName,
    srvProductImg: order.productImg,
    ...toAmounts(order),
    customezAvuzeId: buyer.gamerId,
    customerNickName: buyer.nickName,
    customerAvatar: buyer.avatar,
    customerCode: buyer.gamerId,
    qvpGamerId: seller.gamerId,
    qvpNickName: seller.nickName,
    qvpAvatar: seller.avatar,
    qvpCode: seller.gamerId,
    recordScreenshotDesc: proof?.text,
    recordScreenshotImg: proof?.images,
    serviceCompleteDt: formatIfSet(proof?.at),
    screenshotUpDt: formatIfSet(proof?.at),
    serviceFinishDt: formatIfSet(order.finishedAt),
    isComment: !!review,
    commentStar: review?.star,
    canRefund: world.c2c.canRefund(order),
    orderRefundId: order.refund?.orderRefundId,
    refundInfo: toRefundInfo(order),
    refundSourceScene: cause,
    refundRejectDeadlineDt: state === 'PENDING_REFUND' ? formatIfSet(deadline?.due) : undefined,
    refundAppealDeadlineDt: state === 'REJECT_REFUND' ? formatIfSet(deadline?.due) : undefined,
  }
}

/**
 * Describes a quote before the order is placed: discounts holds the offers to choose from,
 * discount the one that is applied, if there is one.
 */
export function toPrepared(world: World, { sku, total, discounts, discount, payAmount }: Quote): C2cOrderPrepare {
  const { faceImg: productImg, productName, name } = sku.template
  const qvpNickName = world.gamers.get(sku.sellerId)!.nickName
  // Looked up among the offers, not taken from the applied discount, so the buyer still sees the
  // first-order rate after choosing a coupon.
  const firstOrder = discounts.find(offer => offer.type === 'first_order')
  // isSelectMaxDiscount compares prices, not the offers themselves. If a coupon and the
  // first-order discount both lead to 42.5 coins, either choice counts as the maximum.
  return {
    skuInfo: { productImg, productName, name, skuName: name, qvpNickName, skuVersion: sku.skuVersion },
    originPrice: formatCoins(total),
    payAmount: formatCoins(payAmount),
    allDiscount: discount && formatCoins(discount.saving),
    couponList: discounts.flatMap(offer =>
      offer.type === 'coupon' ? orderCoupon(offer.coupon, offer.total, world.clock) : [],
    ),
    couponInfo:
      discount?.type === 'coupon'
        ? { couponId: discount.coupon.id, discountAmount: formatCoins(discount.saving) }
        : undefined,
    firstOrderDiscountInfo: firstOrder && { rate: firstOrder.rate, discountAmount: formatCoins(firstOrder.saving) },
    isUseFirstOrderDiscount: discount?.type === 'first_order',
    isSelectMaxDiscount: !!discount && discount.price === bestDiscount(discounts)?.price,
  }
}
