/*
 * Maps the order endpoints onto the standard-service market. Reads go through the lookup, which
 * limits them to the caller's own orders, and the rows module then shapes the result for the
 * buyer's or the gamer's side. Writes check and shorten the input here and pass the caller's id on
 * to the market, which carries out the change. Lists are shaped first, then searched, then paged,
 * because the search works on the fields of finished rows.
 */
import type { StdsrvOrder, StdsrvOrderApi, StdsrvOrderQuery } from '../../../src/api/stdsrvOrder'
import type { Input } from '../../input'
import { limitedImages, limitedText } from '../../limits'
import { paged } from '../../paging'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import { contains, matches } from '../../search'
import { tipOffNotes } from './tipOff'
import { createLookup, mustOrder } from './lookup'
import { toBuyerOrder, toComment, toGamerOrder, toQvp } from './rows'

const cancelReasons = ['不想玩了', '下错单了', '等待时间太长', '临时有事', '与vez协商一致', '其他']
const appealReasons = ['vez未完成服务', '服务与描述不符', 'vez态度恶劣', '服务时长不足', '其他']

/**
 * A row must match the status and contain the key in the other side's nickname, the order id or
 * the product name. The partner differs by list: buyers search for gamers, gamers for customers. A
 * row without a gamer has no such nickname, hence the fallback to an empty text.
 */
function search(input: Input<StdsrvOrderQuery>, rows: StdsrvOrder[], partner: 'qvpNickName' | 'customerNickName') {
  const status = input.text('status')
  const key = input.text('searchKey')
  return rows.filter(
    row =>
      matches(status, row.status) &&
      [row[partner], row.orderId, row.productName].some(text => contains(text ?? '', key)),
  )
}

/** Standard-service orders as the purchase sheet and the order pages of both sides use them. */
export default serve<StdsrvOrderApi>(({ world }) => {
  const { stdsrv } = world
  const find = createLookup(world)

  const buyerOrder = (gamerId: string, orderId: string) => toBuyerOrder(world, mustOrder(find.placed(gamerId, orderId)))
  // Borrows the parameters of the lookup, so both ways of naming an acceptance work here and the
  // two signatures can't drift apart.
  function gamerOrder(...query: Parameters<typeof find.accepted>) {
    const { group, acceptance } = mustOrder(find.accepted(...query))
    return toGamerOrder(world, group, acceptance)
  }

  return {
    'POST /stdsrv/order/createOrderV3': ({ me, input }) => {
      const { imGroupId } = stdsrv.order(me.gamerId, {
        productId: input.must('productId'),
        skuId: input.must('skuId'),
        couponId: input.text('couponId'),
        remark: limitedText(input.text('remark'), 500),
        lastOrderId: input.text('lastOrderId'),
        consultingId: input.text('consultingId'),
      })
      return { imGroupId }
    },
    'GET /stdsrv/order/oneMoreOrderPreCheck/:orderId': ({ me, input }) => {
      // Only the buyer's own order can be repeated. The product is looked up in the catalogue
      // again, while the sku is the one bought last time.
      const group = mustOrder(find.placed(me.gamerId, input.must('orderId')))
      const { productId, bizType } = world.catalogue.mustProduct(group.product.productId)
      return { productId, skuId: group.order.sku.skuId, bizType, isOrderPlaceable: stdsrv.isPlaceable(group) }
    },

    'POST /stdsrv/order/pagedQueryOrders': ({ me, input }) => {
      const rows = find.placedBy(me.gamerId).map(group => toBuyerOrder(world, group))
      return paged(input, search(input, rows, 'qvpNickName'), 'orderId')
    },
    'POST /stdsrv/order/pagedQueryAcceptOrders': ({ me, input }) => {
      // A gamer who was removed from an order keeps a row for it, which toGamerOrder reduces to a
      // cancelled one, so a status search finds it under CANCEL.
      const rows = find.acceptedBy(me.gamerId).map(({ group, acceptance }) => toGamerOrder(world, group, acceptance))
      // Paged by the acceptance's id because an order id need not be unique here: two acceptances
      // of one order are two rows.
      return paged(input, search(input, rows, 'customerNickName'), 'orderAcceptId')
    },
    'GET /stdsrv/order/getOrderListSingle': ({ me, input }) => {
      const id = input.must('id')
      // The type decides what the id means: an acceptance of the gamer, an order of the buyer or
      // one of that order's refunds.
      const type = input.oneOf('type', ['ORDER', 'ORDER_ACCEPT', 'ORDER_REFUND'])
      if (type === 'ORDER_ACCEPT') return gamerOrder(me.gamerId, { orderAcceptId: id })
      if (type === 'ORDER') return buyerOrder(me.gamerId, id)
      // The refund only names the row, which may have a newer one by now.
      return toBuyerOrder(world, mustOrder(find.refunded(me.gamerId, id)).group)
    },
    'GET /stdsrv/order/myOrder/:orderId': ({ me, input }) => buyerOrder(me.gamerId, input.must('orderId')),
    'GET /stdsrv/order/myOrderRefund/:orderRefundId': ({ me, input }) => {
      // Passes the found refund on, so an older refund is shown with its own fields. The
      // single-row read above leaves it out and gets the latest instead.
      const { group, refund } = mustOrder(find.refunded(me.gamerId, input.must('orderRefundId')))
      return toBuyerOrder(world, group, refund)
    },
    'GET /stdsrv/order/myAcceptOrder': ({ me, input }) =>
      gamerOrder(me.gamerId, { orderId: input.text('orderId'), orderAcceptId: input.text('orderAcceptId') }),
    'GET /stdsrv/order/getMyOrderStatistics': ({ me }) => {
      const { placed, accepted } = stdsrv.countInProgress(me.gamerId)
      return { orderRedCount: placed, orderAcceptRedCount: accepted }
    },

    'POST /stdsrv/order/uploadProof': ({ me, input }) => {
      const proof = {
        text: limitedText(input.must('proofText', '请填写文字说明~')),
        images: limitedImages(input.list('proofImgList')),
      }
      // Checked after the limits have been applied and before the market is called, so a proof
      // without images changes nothing.
      if (!proof.images.length) throw new Refusal('param.error', '请上传凭证图片~')
      stdsrv.uploadProof(input.must('imGroupId'), me.gamerId, proof)
    },
    'GET /stdsrv/order/queryAcceptOrderProof/:orderAcceptId': ({ me, input }) => {
      // Goes by the caller's own acceptance and not by the group's current gamer, so a removed
      // gamer can still read the proof he uploaded.
      const { acceptance } = mustOrder(find.accepted(me.gamerId, { orderAcceptId: input.must('orderAcceptId') }))
      const { qvpNickName, proofText, proofImgs } = toQvp(world, acceptance)
      return { qvpNickName, proofText, proofImgs }
    },
    'POST /stdsrv/order/commentOrder': ({ me, input }) => {
      // Looking among the caller's placed orders keeps the gamer of the service from rating it.
      // The client sends an order id, but the market wants the group's id.
      const { imGroupId } = mustOrder(find.placed(me.gamerId, input.must('orderId')))
      stdsrv.comment(imGroupId, me.gamerId, {
        star: Number(input.oneOf('star', ['1', '2', '3', '4', '5'], '请选择1到5星')),
        content: limitedText(input.text('content')),
        imgs: limitedImages(input.list('imgs')),
      })
    },
    'GET /stdsrv/order/queryOrderComment/:orderId': ({ me, input }) => {
      // Both sides may read the comment, hence the lookup by membership. An order without a
      // comment gives an empty list, not a refusal.
      const { order } = mustOrder(find.joined(me.gamerId, input.must('orderId')))
      return order.comment ? [toComment(order.comment)] : []
    },

    'GET /stdsrv/order/getCancelReasonList': () => cancelReasons,
    'POST /stdsrv/order/cancelOrder': ({ me, input }) =>
      stdsrv.cancel(input.must('imGroupId'), me.gamerId, {
        reason: limitedText(input.text('reason')) || '其他',
        isConfirmed: input.flag('isContinueCancel'),
        notes: [limitedText(input.text('scene')), ...tipOffNotes(input)].filter(Boolean),
      }),
    'GET /stdsrv/order/getAppealReasonList': () => appealReasons,
    'GET /stdsrv/order/queryAppealInfo/:orderId': ({ me, input }) => ({
      appealSubmitSecond: stdsrv.appealSecondsOf(mustOrder(find.placed(me.gamerId, input.must('orderId')))),
    }),
    'POST /stdsrv/order/refundAppeal': ({ me, input }) =>
      stdsrv.appeal(input.must('imGroupId'), me.gamerId, {
        reason: limitedText(input.must('refundReason', '请选择申诉原因')),
        content: limitedText(input.must('refundContent', '请描述需要申诉的内容'), 2000),
        images: limitedImages(input.list('refundImgList')).join(','),
      }).orderRefundId,
  }
})
