/*
 * Takes a refund through its steps: the buyer asks, the seller agrees or rejects, and the buyer
 * gives in or appeals. The routes only find the order and check the form; the state change is left
 * to `c2c`. The reasons offered are fixed lists, and the submitted reason is checked for being
 * filled, not for being on its list.
 */
import type { C2cRefundApi } from '../../../src/api/c2cOrder'
import { serve } from '../../routes'
import { formImages, formText, orderIn, plainMove } from './calls'

/** After-sales: the buyer's request, the seller's answer, the appeal. */
export default serve<C2cRefundApi>(({ world: { c2c } }) => ({
  'POST /c2c/order/applyRefund': call => {
    // Found before the form is read, so an unknown order is reported ahead of a missing reason.
    const found = orderIn(c2c, call)
    const reason = formText(call.input, 'reason', '请选择退款原因')
    // For other reasons the message is empty, which `formText` takes as optional; with 其他 a
    // missing description is refused.
    c2c.applyRefund(...found, reason, formText(call.input, 'description', reason === '其他' ? '请填写退款说明' : ''))
  },
  'POST /c2c/order/agreeRefund/:orderId': plainMove(c2c, 'agreeRefund'),
  'POST /c2c/order/rejectRefund': call =>
    c2c.rejectRefund(...orderIn(c2c, call), {
      reason: formText(call.input, 'reason', '请选择拒绝原因'),
      text: formText(call.input, 'description', '请填写拒绝说明'),
      images: formImages(call.input, 'images', '请上传图片'),
    }),
  'POST /c2c/order/customerCancelRefund/:orderId': plainMove(c2c, 'customerCancelRefund'),
  'POST /c2c/order/customerAppeal': call =>
    c2c.appeal(...orderIn(c2c, call), {
      reason: formText(call.input, 'reason', '请选择申诉原因'),
      text: formText(call.input, 'description', '请填写申诉内容'),
      images: formImages(call.input, 'images'),
    }),

  'GET /c2c/order/getRefundReasonList': () => ['不想玩了', '联系不上vez', '服务时长不足', '服务与描述不符', '其他'],
  'GET /c2c/order/getRejectRefundReasonList': () => ['服务已按约定完成', '客户中途离开', '已和客户协商一致', '其他'],
  'GET /c2c/order/getAppealReasonList': () => ['服务未完成', '凭证与实际不符', '服务态度恶劣', '其他'],
}))
