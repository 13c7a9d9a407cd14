import type { C2cOrder, C2cOrderStatus, C2cRefundStatus } from '@/api/c2cOrder'

export type C2cOrderAction =
  | 'openDetail'
  | 'deleteOrder'
  | 'previewProof'
  | 'previewComment'
  // The buyer's
  | 'cancel'
  | 'finishSrv'
  | 'comment'
  | 'buyAgain'
  | 'applyRefund'
  | 'appeal'
  | 'customerCancelRefund'
  // The seller's
  | 'accept'
  | 'rejectOrder'
  | 'uploadProof'
  | 'rejectRefund'
  | 'approveRefund'

export type OrderState = Pick<C2cOrder, 'status' | 'refundStatus' | 'recordScreenshotImg' | 'isComment' | 'canRefund'>

interface ActionButton {
  text: string
  action: C2cOrderAction
  type: 'filled' | 'outlined'
  when?: (order: OrderState) => boolean
}

/** An open refund request counts by its stage. */
type Stage = C2cOrderStatus | `REFUND_APPLY/${C2cRefundStatus}`
type ButtonTable = Partial<Record<Stage, ActionButton[]>>

export const stageOf = ({ status, refundStatus }: Pick<C2cOrder, 'status' | 'refundStatus'>): Stage =>
  status === 'REFUND_APPLY' && refundStatus ? `${status}/${refundStatus}` : status

const filled = (text: string, action: C2cOrderAction): ActionButton => ({ text, action, type: 'filled' })
const outlined = (text: string, action: C2cOrderAction, when?: ActionButton['when']): ActionButton => ({
  text,
  action,
  type: 'outlined',
  when,
})

const deleteOrder = outlined('删除订单', 'deleteOrder')
const buyAgain = filled('再来一单', 'buyAgain')
const finishSrv = filled('确认完成', 'finishSrv')
const comment = outlined('去评价', 'comment', order => !order.isComment)
const previewComment = outlined('查看评价', 'previewComment', order => order.isComment)
const previewProof = outlined('查看凭证', 'previewProof', order => !!order.recordScreenshotImg)

const buyerDetail: ButtonTable = {
  MATCH: [outlined('取消订单', 'cancel')],
  COMPLETE: [finishSrv],
  FINISH: [comment, buyAgain],
  REFUND: [buyAgain],
  CANCEL: [deleteOrder, buyAgain],
}
/** Added to those of the order's status. */
const refusedRefund = [outlined('申诉', 'appeal'), filled('确认完成服务', 'customerCancelRefund')]
const sellerDetail: ButtonTable = {
  MATCH: [outlined('拒绝', 'rejectOrder'), filled('立即接单', 'accept')],
  SERVICE: [filled('上传凭证', 'uploadProof')],
  'REFUND_APPLY/PENDING_REFUND': [outlined('拒绝退款', 'rejectRefund'), filled('同意退款', 'approveRefund')],
  CANCEL: [deleteOrder],
}

// A detail page shows proof and review in its cards; a list needs buttons for them.
const buyerList: ButtonTable = {
  ...buyerDetail,
  COMPLETE: [previewProof, finishSrv],
  FINISH: [previewComment, comment, buyAgain],
  'REFUND_APPLY/REJECT_REFUND': [filled('售后申诉', 'openDetail')],
}
const sellerList: ButtonTable = {
  ...sellerDetail,
  SERVICE: [filled('上传服务凭证', 'uploadProof')],
  COMPLETE: [previewProof, previewComment],
  FINISH: [previewProof, previewComment],
}

const TABLES = { list: [buyerList, sellerList], detail: [buyerDetail, sellerDetail] } as const
export type Place = keyof typeof TABLES

/** The buttons that one side gets for an order, from left to right. */
export function orderButtons(order: OrderState, isQvp: boolean, place: Place) {
  const ofStage = TABLES[place][isQvp ? 1 : 0][stageOf(order)] ?? []
  const isRefused = !isQvp && place === 'detail' && order.refundStatus === 'REJECT_REFUND'
  return [...(isRefused ? refusedRefund : []), ...ofStage].filter(({ when }) => when?.(order) ?? true)
}

/** The entries of the "更多" menu. */
export const moreActions = (order: OrderState, isQvp: boolean): Pick<ActionButton, 'text' | 'action'>[] =>
  !isQvp && order.canRefund ? [{ text: '发起退款', action: 'applyRefund' }] : []
