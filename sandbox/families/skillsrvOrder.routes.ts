/*
 * Serves skill orders from placing through review to the appeal and the seller's answer. The
 * handlers check and shape the input, while the order store in the world holds the state and makes
 * the changes. Routes for an existing order first fetch it with the caller's id.
 */
import type { SkillsrvOrderApi } from '../../src/api/skillsrvOrder'
import { limitedImages, limitedText } from '../limits'
import type { Statement } from '../market/skill/table'
import { Refusal } from '../reply'
import { serve } from '../routes'

const invalid = (message: string) => new Refusal('param.error', message)

/**
 * Accepts whole numbers from 1 to most. It serves both the quantity, up to 9999, and the ratings,
 * up to 5; a missing value, 0 or 2.5 is refused with the caller's message.
 */
function mustCount(value: number | undefined, most: number, message: string): number {
  if (!value || !Number.isInteger(value) || value < 1 || value > most) throw invalid(message)
  return value
}

const mustPictures = (imgs: string[]) => limitedImages(imgs, 6)

/**
 * Evidence for an appeal or its answer. At least one picture is required here, whereas a review
 * goes straight to mustPictures without that check.
 */
function mustStatement(text: string, imgs: string[]): Statement {
  if (!imgs.length) throw invalid('请上传凭证')
  return { text: limitedText(text), imgs: mustPictures(imgs) }
}

/**
 * An appeal accepts the refund id or, when that is blank, the order id, and looks both up in the
 * same way. The seller's answer accepts only the refund id.
 */
export default serve<SkillsrvOrderApi>(({ world: { chat, clock, gamers, skillOrders: orders } }) => ({
  'POST /skillsrvOrder/create': ({ me, input }) => {
    // The arguments are checked before create is called, so a wrong quantity or an overlong remark
    // leaves no order behind.
    const { id, sellerId, service } = orders.create(me.gamerId, {
      skillsrvId: input.must('skillsrvId'),
      specId: input.text('skillsrvSpecId'),
      quantity: mustCount(input.number('quantity'), 9999, '请选择正确的数量'),
      couponId: input.text('couponId'),
      remark: limitedText(input.text('remark'), 100),
    })
    // Sent only once the order exists, and in the seller's name, so a refused order causes no
    // reply.
    chat.sendText({ from: sellerId, to: me.gamerId }, service.autoReply)
    return id
  },

  'GET /skillsrvOrder/getDetail/:orderId/:gamerId': ({ me, input }) => {
    const order = orders.must(input.must('orderId'), me.gamerId)
    // Whoever is not the buyer is treated as the seller, which relies on the lookup above to admit
    // only these two.
    const isBuyer = me.gamerId === order.buyerId
    const targetGamerId = isBuyer ? order.sellerId : order.buyerId
    // The other account may no longer exist, hence the substitute name below.
    const target = gamers.get(targetGamerId)
    // Both cutoffs are remaining seconds, and each is meant for one side. The seller sees the time
    // left to answer an open appeal, the buyer the time left to raise one; the other side gets 0.
    // The deadline is read only in the APPEAL state, where it has to be set.
    return {
      targetGamerId,
      targetGamerName: target?.nickName ?? '账号已注销',
      targetGamerAvatar: target?.avatar ?? '',
      refundOrderId: order.appeal?.id,
      refundCutoffDt: !isBuyer && order.state === 'APPEAL' ? clock.secondsUntil(order.deadline!.due) : 0,
      appealCutoffDt: isBuyer ? clock.secondsUntil(orders.appealEnd(order)) : 0,
    }
  },

  // There is no unpaid skill order.
  'GET /skillsrvOrder/queryOrderPayStatus/:orderId': ({ me, input }) => {
    // Called only for its refusal; the order itself is not needed.
    orders.must(input.must('orderId'), me.gamerId)
    return { platformPayStatus: 'PAY_SUCC' }
  },

  'GET /skillsrvOrder/myReminders': ({ me }) => {
    // Only orders in the SERVICE state count, split below by whether the caller buys or sells.
    const running = orders.all.filter(({ state }) => state === 'SERVICE')
    return {
      buyNumber: running.filter(({ buyerId }) => buyerId === me.gamerId).length,
      serviceNumber: running.filter(({ sellerId }) => sellerId === me.gamerId).length,
      // The sandbox has no skill service with missing data.
      incompleteDataNumber: 0,
    }
  },

  'GET /skillsrvOrder/reason/buyRefund': () => ['不想要了', '时间安排有变', '服务与约定不符', '联系不上对方', '其他'],
  'GET /skillsrvOrder/reason/buyAppeal': () => [
    '对方未提供服务',
    '服务时长不足',
    '水平与描述不符',
    '服务态度差',
    '其他',
  ],

  'POST /skillsrvComment/submitGamerSkillsrvComment': ({ me, input }) =>
    orders.review(orders.must(input.must('skillsrvOrderId'), me.gamerId), me.gamerId, {
      serviceExperience: mustCount(input.number('serviceExperience'), 5, '请评价服务体验'),
      undertakingSpeed: mustCount(input.number('undertakingSpeed'), 5, '请评价承接速度'),
      personnelAttitude: mustCount(input.number('personnelAttitude'), 5, '请评价人员态度'),
      content: limitedText(input.must('content', '请输入评价')),
      imgs: mustPictures(input.records('screenshotImgs').map(img => img.must('fileId'))),
    }),

  'POST /skillsrvOrderRefund/buyerAppeal': ({ me, input }) =>
    orders.appeal(
      orders.must(input.text('skillsrvOrderRefundId') || input.must('skillsrvOrderId'), me.gamerId),
      me.gamerId,
      input.must('appealReason', '请选择申诉原因'),
      mustStatement(input.must('appealReasonDesc', '请输入申诉内容'), input.list('appealImg')),
    ),

  'POST /skillsrvOrderRefund/sellerRejectAppeal': ({ me, input }) =>
    orders.answer(
      orders.must(input.must('skillsrvOrderRefundId', '该订单没有待处理的申诉'), me.gamerId),
      me.gamerId,
      mustStatement(input.must('rejectAppealReasonDesc', '请输入申诉原因'), input.list('rejectAppealImg')),
    ),
}))
