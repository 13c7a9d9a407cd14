/*
 * Shows the negotiation over a refund to the two gamers it concerns. The route finds the refund in
 * the world's common store, checks that the caller is its buyer or seller, and shapes the record
 * from the refund, the buyer and the service agent.
 */
import type { RefundApi, RefundNegotiationRecord } from '../../../src/api/refund'
import { formatDateTime } from '../../dates'
import { toCoins } from '../../market/money'
import type { Refund } from '../../market/refunds.area'
import { agentOf } from '../../market/stdsrv'
import { notFound } from '../../reply'
import { serve } from '../../routes'
import type { World } from '../../world'

function toRecord(world: World, refund: Refund): RefundNegotiationRecord {
  // Undefined while the refund is pending; the agent's fields and the refund date are then left
  // out altogether.
  const { decision } = refund
  const buyer = world.gamers.get(refund.buyerId)!
  const agent = agentOf(world)
  return {
    type: refund.type,
    customerAvatar: buyer.avatar,
    customerNickName: buyer.nickName,
    createDt: formatDateTime(refund.createdAt),
    refundAmount: toCoins(refund.amount),
    refundReason: refund.reason,
    refundContent: refund.content,
    refundImgs: refund.images,
    ...(decision && {
      kfId: agent.gamerId,
      kfAvatar: agent.avatar,
      kfNickname: agent.nickName,
      refundDt: formatDateTime(decision.at),
      refundRemark: decision.remark,
    }),
  }
}

/** Despite its path, the record serves the refunds of C2C orders too. */
export default serve<RefundApi>(({ world }) => ({
  'GET /stdsrv/order/orderRefundHistory/:orderRefundId': ({ me, input }) => {
    const refund = world.refunds.get(input.must('orderRefundId'))
    // A stranger gets the same refusal as for an unknown id, so the reply doesn't reveal that the
    // refund exists.
    if (!refund || ![refund.buyerId, refund.sellerId].includes(me.gamerId)) throw notFound('未找到协商记录')
    return toRecord(world, refund)
  },
}))
