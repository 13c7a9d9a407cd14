/*
 * Builds the picture of a service group that one member's app shows: the buttons they may press,
 * the members, a popup that waits for an answer, and the order or the product under discussion.
 * `toBizInfo` puts it together from the group, the caller's side and the state tables, and changes
 * nothing itself. A group with an order gets `orderPart`, and one without gets `consultingPart`.
 * The side matters throughout, as two members of the same group can get different texts,
 * operations and prices.
 */
import type {
  ActionableNotice,
  StdsrvBizInfo,
  StdsrvMember,
  StdsrvMemberType,
  StdsrvOperateCode,
} from '../../../src/api/stdsrvGroup'
import { MINUTE } from '../../clock'
import { bestStandardCoupon } from '../../market/catalogue/discounts'
import { cheapest, toCoins } from '../../market/money'
import { hasOrder, type Group, type OrderGroup, type Side } from '../../market/stdsrv/records'
import { canContinue, hasProof, REPORT_DELAY } from '../../market/stdsrv/rules'
import { states, viewOf } from '../../market/stdsrv/states'
import type { Action } from '../../market/stdsrv/table'
import type { World } from '../../world'
import { tipsOf } from './rows'

/**
 * A `Record` over `Side`, so a new side doesn't compile until it has a member type here.
 */
const memberTypes: Record<Side, StdsrvMemberType> = {
  buyer: 'stdsrv_customer',
  gamer: 'stdsrv_gamer',
  staff: 'stdsrv_kf',
}

/**
 * Lists each operation with its label and whether it is allowed now, then keeps the allowed ones
 * in the order of the table. A group in an abnormal state gets none.
 */
function operationsOf({ stdsrv }: World, group: Group, side: Side): StdsrvBizInfo['operateList'] {
  const { isMute, isAbnormal } = states[group.state]
  // An interruption is answered in its own popup.
  if (isAbnormal) return []
  // Asks the same rules object that the routes act through, so these buttons depend on the side
  // and the state together. The rows without `can` spell out their own condition, with `isBuyer`
  // in front.
  const can = (action: Action) => stdsrv.can(group, side, action)
  const isBuyer = side === 'buyer'
  // The last entry may be undefined because a state can leave out `isMute`, and the filter drops
  // it like false. `QVP_FINISH_ORDER` covers two moments: in a muted group its label asks for the
  // proof of service, otherwise it offers to complete the service.
  const operations: [StdsrvOperateCode, string, boolean | undefined][] = [
    ['CUSTOMER_CREATE_ORDER', '立即下单', isBuyer && !group.order],
    ['CUSTOMER_FINISH_ORDER', '确认完成', can('finish')],
    ['CUSTOMER_ONE_MORE_ORDER', '再来一单', isBuyer && hasOrder(group) && isMute],
    ['CUSTOMER_CHANGE_GAMER', '替换vez', can('changeQvp')],
    ['CUSTOMER_CANCEL_ORDER', '取消订单', can('cancel')],
    ['CUSTOMER_SRV_ERROR_APPEAL', '服务异常反馈', can('serviceAppeal')],
    ['CUSTOMER_AFTER_SALES_APPEAL', '售后申诉', isBuyer && hasOrder(group) && stdsrv.appealSecondsOf(group) > 0],
    ['QVP_START_SERVICE', '开始服务', can('start')],
    ['QVP_FINISH_ORDER', isMute ? '上传服务凭证' : '完成服务', can('uploadProof')],
    ['QVP_ERROR_APPEAL', '客户异常反馈', can('report')],
  ]
  return operations.filter(([, , isAllowed]) => isAllowed).map(([code, desc]) => ({ code, desc }))
}

/**
 * Picks at most one popup. The states `asked` and `over` show it to buyer and gamer alike, with
 * `timeIsOver` telling the two apart, whereas `confirm` concerns the buyer alone. Without a
 * deadline the wait is 0 seconds.
 */
function noticeOf({ clock, stdsrv }: World, group: Group, side: Side): ActionableNotice {
  const { state, deadline } = group
  if ((state === 'asked' || state === 'over') && side !== 'staff')
    return {
      hasActionableNotify: true,
      actionableNotifyType: 'TIMEOUT_ACK',
      actionableNotifyInfo: {
        timeIsOver: state === 'over',
        canContinue: state === 'over' && canContinue(group),
        waitExpireSec: deadline ? clock.secondsUntil(deadline.due) : 0,
      },
    }
  // A countdown of 0 seconds becomes undefined, so the popup then carries no number.
  if (state === 'confirm' && side === 'buyer')
    return {
      hasActionableNotify: true,
      actionableNotifyType: 'CANCEL_CONFIRM',
      actionableNotifyInfo: { countDownSec: stdsrv.confirmSecondsOf(group) || undefined },
    }
  return { hasActionableNotify: false }
}

function membersOf({ gamers }: World, { buyerId, gamer, agentId, roles }: Group): StdsrvMember[] {
  // Returns a list of one or none, so a group without a gamer or an agent spreads to nothing
  // instead of leaving a gap.
  const member = (side: Side, gamerId?: string): StdsrvMember[] => {
    if (!gamerId) return []
    // Every id in a group must be known to `gamers`, or the lookup throws. The role is optional:
    // until a member has sent one, both of its names are empty.
    const { avatar: gamerAvatar, nickName: gamerNickName } = gamers.get(gamerId)!
    const { characterName: gamerCharacterName = '', serverName: gamerServerName = '' } = roles[gamerId] ?? {}
    return [{ type: memberTypes[side], gamerId, gamerAvatar, gamerNickName, gamerCharacterName, gamerServerName }]
  }
  return [...member('buyer', buyerId), ...member('gamer', gamer?.gamerId), ...member('staff', agentId)]
}

function orderPart(group: OrderGroup, isGamer: boolean): Partial<StdsrvBizInfo> {
  // Just the last refund is shown, so `refunds` has to stay in the order in which they were
  // opened. With no refund the id is undefined.
  const { orderId, refunds, comment } = group.order
  return {
    orderInfo: {
      orderId,
      orderRefundId: refunds.at(-1)?.orderRefundId,
      orderStatusStr: viewOf(group.state, isGamer).text,
      orderStatusDesc: tipsOf(group, isGamer),
      quantity: 1,
      gamerIsUploadProof: hasProof(group),
    },
    orderComment: comment && { star: comment.star, content: comment.content, imgList: comment.imgs },
  }
}

/** The product is shown with its cheapest SKU, and that with the buyer's best coupon. */
function consultingPart({ coupons }: World, group: Group, side: Side): Partial<StdsrvBizInfo> {
  const { product, buyerId, consultingId, hasBuyerWritten } = group
  // Relies on the product having at least one SKU, as the next line reads its name and price.
  const sku = cheapest(product.skus)!
  const { name, price } = sku
  // Coupons are looked up for the buyer alone. The other sides get no `afterCouponPrice` and an
  // `isUseCoupon` of false.
  const discount = side === 'buyer' ? bestStandardCoupon(coupons, buyerId, product, sku) : undefined
  return {
    consultingId,
    // Any app that reads false records the next message it sends, which only the buyer's may.
    customerIsSendMsg: hasBuyerWritten || side !== 'buyer',
    productInfo: {
      productId: product.productId,
      productFaceImg: product.faceImg,
      productName: product.name,
      productPrice: toCoins(price),
      afterCouponPrice: discount && toCoins(discount.price),
      isUseCoupon: !!discount,
      productSkuName: name,
    },
  }
}

/** A service group as one of its members sees it. */
export const toBizInfo = (world: World, group: Group, side: Side): StdsrvBizInfo => ({
  groupType: group.order ? 'stdsrv_order' : 'stdsrv_consulting',
  groupMemberType: memberTypes[side],
  roleStatus: viewOf(group.state, side === 'gamer').roleStatus,
  operateList: operationsOf(world, group, side),
  memberList: membersOf(world, group),
  lastUpdateStr: String(group.mark),
  actionableNotifyInfo: noticeOf(world, group, side),
  reportCustomerAbnormalDelayTimeMinute: REPORT_DELAY / MINUTE,
  isMute: states[group.state].isMute ?? false,
  bizType: group.product.bizType,
  gameInfo: { gameId: group.product.gameId },
  ...(hasOrder(group) ? orderPart(group, side === 'gamer') : consultingPart(world, group, side)),
})
