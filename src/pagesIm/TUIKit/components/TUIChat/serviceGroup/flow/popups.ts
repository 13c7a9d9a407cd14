import type { ChangeQvpPreCheck, ReportCustomerPreCheck, StdsrvBizInfo, StdsrvOperateCode } from '@/api/stdsrvGroup'
import type { StdsrvSessionPush } from '@/api/push'
import { endTimeIn } from '@/utils/time/timeLeft'
import type { PreCheckError } from './preCheckError'

/** What the user has opened and may close again. */
export type GroupPopup =
  | { kind: 'start' | 'finish' | 'proof' | 'appeal' }
  | { kind: 'proofDetail' | 'reviewDetail' }
  | { kind: 'exitPrompt'; text: string }
  // `isSent`: it shows the result.
  | { kind: 'review'; isSent?: boolean }
  | { kind: 'cancel'; scene: string; isSent?: boolean }
  | { kind: 'replace'; check: ChangeQvpPreCheck }
  | { kind: 'cooldown'; tips: string; endTime: number }
  | { kind: 'refused'; error: PreCheckError }
  | { kind: 'report'; check: ReportCustomerPreCheck }

/** What the server has put before the user. It stays until it is answered or no longer applies. */
export type GroupNotice =
  // The gamer has reported that the customer doesn't respond. The customer's side:
  | { kind: 'respond'; endTime: number }
  | { kind: 'overdue'; canContinue: boolean; text: string }
  // The gamer's side:
  | { kind: 'waiting'; endTime: number }
  | { kind: 'unanswered' | 'answered' }
  /** Staff propose a refund, which can be refused until `endTime`. */
  | { kind: 'refund'; endTime: number }
  /** The viewer is no longer in the group. */
  | { kind: 'replaced' | 'mustLeave'; text: string }

export const operationOf = ({ operateList }: StdsrvBizInfo, code: StdsrvOperateCode) =>
  operateList.find(operation => operation.code === code)

/** The operation that a popup is for. The others are answered by staff, or only show something. */
const OPERATIONS: Partial<Record<GroupPopup['kind'], StdsrvOperateCode>> = {
  start: 'QVP_START_SERVICE',
  finish: 'CUSTOMER_FINISH_ORDER',
  proof: 'QVP_FINISH_ORDER',
  replace: 'CUSTOMER_CHANGE_GAMER',
  appeal: 'CUSTOMER_SRV_ERROR_APPEAL',
  report: 'QVP_ERROR_APPEAL',
}

/** Whether the server would take what the popup asks for. */
export function popupFits(popup: GroupPopup, info: StdsrvBizInfo): boolean {
  if (popup.kind === 'review') return popup.isSent || (info.roleStatus === 'DD_FINISH' && !info.orderComment)
  if (popup.kind === 'cancel') return popup.isSent || !info.isMute
  const code = OPERATIONS[popup.kind]
  return !code || !!operationOf(info, code)
}

export const gamersOf = ({ memberList }: StdsrvBizInfo) => memberList.filter(({ type }) => type === 'stdsrv_gamer')

export const isRemovalNotice = (notice?: GroupNotice) => notice?.kind === 'replaced' || notice?.kind === 'mustLeave'

function overdueText({ bizType }: StdsrvBizInfo, canContinue: boolean) {
  if (canContinue) return '您已超时未响应服务，原vez已离开，若选择继续服务，会自动匹配下一个vez'
  return bizType === 'P2PS'
    ? '该vez当前暂无法为您服务，您可以取消订单，稍后再来~'
    : '您已超时未响应服务，原vez已离开，鉴于您已是第二次超时未响应，建议你取消该单服务，若有需求，可重新购买'
}

/** The notice that is due once the group has been fetched, given the one that is `shown`. */
export function noticeAfterRefresh(info: StdsrvBizInfo, shown?: GroupNotice): GroupNotice | undefined {
  const pending = info.actionableNotifyInfo
  if (!pending?.hasActionableNotify) {
    // The gamer's wait ends with the customer's message, which the response can overtake.
    const isWait = shown && ['waiting', 'unanswered', 'answered'].includes(shown.kind)
    return isWait && info.roleStatus === 'JD_SRVING' ? shown : undefined
  }
  if (pending.actionableNotifyType === 'CANCEL_CONFIRM')
    return { kind: 'refund', endTime: endTimeIn(pending.actionableNotifyInfo.countDownSec) }

  const { timeIsOver, canContinue, waitExpireSec } = pending.actionableNotifyInfo
  const endTime = endTimeIn(waitExpireSec)
  if (info.groupMemberType === 'stdsrv_customer')
    return timeIsOver
      ? { kind: 'overdue', canContinue, text: overdueText(info, canContinue) }
      : { kind: 'respond', endTime }
  if (info.groupMemberType !== 'stdsrv_gamer') return undefined
  if (timeIsOver) return { kind: 'unanswered' }
  return shown?.kind === 'waiting' ? shown : { kind: 'waiting', endTime }
}

const REPLACED = '该订单已替换需要服务的vez，请返回【接单界面】等待下次平台派单'
export const GROUP_ENDED = '服务已结束,请立即退出~'

export function noticeOfPush(push: StdsrvSessionPush): GroupNotice | undefined {
  switch (push.businessID) {
    case 'stdsrv_qvp_replaced':
      return { kind: 'replaced', text: REPLACED }
    case 'stdsrv_continue_or_cancel_order_for_abnormal':
      return { kind: 'replaced', text: push.groupDesc || REPLACED }
    case 'stdsrv_action_confirm_cancel':
      return { kind: 'refund', endTime: endTimeIn(push.bizCountDownSec, push) }
    case 'stdsrv_inactive_consulting_destroy':
      return { kind: 'mustLeave', text: push.desc || GROUP_ENDED }
  }
}

/** The popup that the page's `type` query asks for, if it fits the viewer and the order. */
export function popupOfQuery(type: string | undefined, info: StdsrvBizInfo): GroupPopup | undefined {
  const { groupMemberType, roleStatus, orderInfo } = info
  const isGamer = groupMemberType === 'stdsrv_gamer'
  if (type === 'start' && isGamer && operationOf(info, 'QVP_START_SERVICE')) return { kind: 'start' }
  if (type !== 'finish') return undefined
  if (groupMemberType === 'stdsrv_customer' && roleStatus === 'DD_SRVING') return { kind: 'finish' }
  if (isGamer && roleStatus === 'JD_SRVING' && !orderInfo?.gamerIsUploadProof) return { kind: 'proof' }
}
