/*
 * Shapes a group with an order into the row that the buyer or the gamer sees. Both sides share the
 * purchase fields and toOrder, which adds the state, the refund or interruption and the comment as
 * seen from one side. The gamer's row then adds the earnings, or is cut down if the gamer was
 * removed. Nothing here changes the world; a row is a snapshot, and its remaining seconds depend
 * on the clock at the time of the call.
 */
import type { StdsrvOrder, StdsrvOrderComment, StdsrvOrderQvp } from '../../../src/api/stdsrvOrder'
import { formatDateTime, formatIfSet } from '../../dates'
import type { StandardReview } from '../../market/catalogue'
import { serviceFeeOf, toCoins } from '../../market/money'
import type { Refund } from '../../market/refunds.area'
import { acceptanceOf, type Acceptance, type Group, type OrderGroup } from '../../market/stdsrv/records'
import { hasProof } from '../../market/stdsrv/rules'
import { orderStatusOf, states, viewOf } from '../../market/stdsrv/states'
import type { World } from '../../world'

const refundTexts = { APPLY: '退款中', REFUND: '已退款', REJECT: '退款被拒' }

/** The line under the status. */
export function tipsOf(group: Group, isGamer: boolean): string {
  // A proof changes the line only while the service is running; in other states the state's own
  // tip applies, even if a proof exists.
  if (group.state !== 'SRVING' || !hasProof(group)) return viewOf(group.state, isGamer).tips
  return isGamer ? '已上传凭证，等待客户确认' : 'vez已上传凭证，请确认完成'
}

export const toComment = ({ star, content, imgs }: StandardReview): StdsrvOrderComment => ({
  star,
  content,
  imgs: imgs.join(','),
})

/**
 * Relies on the gamer's account existing. Without a proof the text and images are empty, so
 * hasProof is what tells the two cases apart.
 */
export function toQvp({ gamers }: World, { gamerId, proof }: Acceptance): StdsrvOrderQvp {
  const { avatar, nickName } = gamers.get(gamerId)!
  return {
    qvpGamerId: gamerId,
    qvpAvatar: avatar,
    qvpNickName: nickName,
    qvpCode: gamerId,
    hasProof: !!proof,
    proofText: proof?.text ?? '',
    proofImgs: proof?.images.join(',') ?? '',
  }
}

/**
 * Only the latest refund can follow the group's state: none is shown for a cancelled order, and a
 * refunded one shows REFUND. For the rest a decision means that the refund was refused, and no
 * decision that it is pending. An old refused refund therefore stays REJECT even after a newer one
 * was granted.
 */
function refundStatusOf({ state, order }: OrderGroup, refund: Refund): StdsrvOrder['refundStatus'] {
  const isLatest = refund === order.refunds.at(-1)
  if (isLatest && state === 'CANCEL') return undefined
  if (isLatest && state === 'REFUND') return 'REFUND'
  return refund.decision ? 'REJECT' : 'APPLY'
}

/** What interrupts the service without a refund record. */
function interruptionFields({ state, order }: OrderGroup): Partial<StdsrvOrder> | undefined {
  // No refund status is set here, because the customer's absence has only been reported and no
  // money is being asked back yet.
  if (state === 'asked' || state === 'over')
    return { refundReason: '客户失联、未进入游戏、无响应', refundCreateDt: formatIfSet(order.reportedAt) }
  if (state !== 'confirm') return undefined
  // The state "confirm" requires a proposal on the order; without one this line would throw.
  const { remark, createdAt } = order.proposal!
  return {
    refundStatus: 'APPLY',
    refundStatusDesc: refundTexts.APPLY,
    refundReason: remark,
    refundCreateDt: formatDateTime(createdAt),
  }
}

/**
 * An undefined refund selects the latest through the default, which lets the callers pass their
 * optional one straight on.
 */
function refundFields(group: OrderGroup, refund = group.order.refunds.at(-1)): Partial<StdsrvOrder> {
  if (!refund) return {}
  const { order } = group
  const refundStatus = refundStatusOf(group, refund)
  // A refused refund shows an amount of 0 and no coupon, as nothing goes back to the buyer. The
  // refund date is that of the decision, or else the moment the money was returned.
  return {
    orderRefundId: refund.orderRefundId,
    refundStatus,
    refundStatusDesc: refundStatus && refundTexts[refundStatus],
    refundReason: refund.reason,
    refundRemark: refund.decision?.remark,
    refundAmount: refundStatus === 'REJECT' ? 0 : toCoins(refund.amount),
    refundCouponName: refundStatus === 'REJECT' ? undefined : order.coupon?.name,
    refundCreateDt: formatDateTime(refund.createdAt),
    refundDt: formatIfSet(refund.decision?.at ?? order.returnedAt),
  }
}

/** What was bought and by whom: the same for everybody, and from the first day on. */
function purchaseFields({ gamers }: World, { order, product, buyerId, imGroupId }: OrderGroup) {
  // The hold is what the buyer really paid, so the coupon's share is the difference: a price of
  // 2000 with a hold of 1500 leaves 500 for the coupon. Payment happens with the order, hence one
  // date for both.
  const { orderId, sku, coupon, hold, createdAt } = order
  const buyer = gamers.get(buyerId)!
  return {
    orderId,
    imGroupId,
    bizType: product.bizType,
    productName: product.name,
    productFaceImg: product.faceImg,
    unitPrice: toCoins(sku.price),
    quantity: 1,
    totalPrice: toCoins(sku.price),
    couponId: coupon?.id,
    couponAmount: toCoins(sku.price - hold.amount),
    payAmount: toCoins(hold.amount),
    customezAvuzeId: buyerId,
    customerAvatar: buyer.avatar,
    customerNickName: buyer.nickName,
    customerCode: buyerId,
    createDt: formatDateTime(createdAt),
    payDt: formatDateTime(createdAt),
  }
}

function toOrder(world: World, group: OrderGroup, isGamer: boolean, refund?: Refund): StdsrvOrder {
  const { clock, stdsrv } = world
  const { order, deadline } = group
  // The state is the one this side gets to see, which can differ from the group's own. The status,
  // the abnormal flag and the countdown below follow it.
  const { state, text } = viewOf(group.state, isGamer)
  const acceptance = acceptanceOf(group)
  const qvp = acceptance && toQvp(world, acceptance)
  // An interruption takes precedence over refund fields, even if a certain refund was asked for.
  // Commenting and appealing are offered to the buyer only.
  return {
    ...purchaseFields(world, group),
    ...(interruptionFields(group) ?? refundFields(group, refund)),
    status: orderStatusOf(state),
    statusDesc: text,
    statusTips: tipsOf(group, isGamer),
    isInAbnormal: states[state].isAbnormal ?? false,
    isDeleted: false,
    qvpList: order.acceptances.map(acceptance => toQvp(world, acceptance)),
    qvpGamerId: qvp?.qvpGamerId,
    qvpAvatar: qvp?.qvpAvatar,
    qvpNickName: qvp?.qvpNickName,
    qvpCode: qvp?.qvpCode,
    imGroupIsAvailable: true,
    hasProof: hasProof(group),
    autoFinishSecond: state === 'SRVING' && deadline ? clock.secondsUntil(deadline.due) : undefined,
    hasComment: !!order.comment,
    comment: order.comment && toComment(order.comment),
    canComment: !isGamer && stdsrv.can(group, 'buyer', 'comment'),
    canApply: !isGamer && stdsrv.appealSecondsOf(group) > 0,
    finishDt: formatIfSet(order.finishedAt),
  }
}

/** With the fields of `refund`, or of the latest one. */
export const toBuyerOrder = (world: World, group: OrderGroup, refund?: Refund) => toOrder(world, group, false, refund)

export function toGamerOrder(world: World, group: OrderGroup, acceptance: Acceptance): StdsrvOrder {
  const { orderAcceptId, proof, removedAt } = acceptance
  const { hold, returnedAt } = group.order
  // Compared with undefined because a time of 0 would also be a removal. The earnings are what the
  // buyer paid, or nothing once the money was returned: of 15 coins paid, 1.5 are the fee and 13.5
  // the gamer's revenue.
  if (removedAt === undefined) {
    const earned = returnedAt === undefined ? hold.amount : 0
    const fee = serviceFeeOf(earned)
    return {
      ...toOrder(world, group, true),
      orderAcceptId,
      serviceFee: toCoins(fee),
      qvpRevenue: toCoins(earned - fee),
    }
  }
  // What became of the order afterwards is none of a removed gamer's business.
  return {
    ...purchaseFields(world, group),
    orderAcceptId,
    status: 'CANCEL',
    statusDesc: states.CANCEL.text,
    statusTips: '你已退出该服务，本单没有收入',
    isInAbnormal: false,
    isDeleted: true,
    serviceFee: 0,
    qvpRevenue: 0,
    qvpList: [],
    imGroupIsAvailable: false,
    hasProof: !!proof,
    hasComment: false,
    canComment: false,
    canApply: false,
  }
}
