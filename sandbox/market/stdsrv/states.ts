import type { StdsrvRoleStatus } from '../../../src/api/stdsrvGroup'
import type { StdsrvOrderStatus } from '../../../src/api/stdsrvOrder'

/** In capitals the states that the API shows as they are; the others belong to a consultation or count as SRVING. */
export type State = 'alone' | 'talking' | 'frozen' | 'gone' | 'asked' | 'over' | 'confirm' | StdsrvOrderStatus

interface StateInfo {
  text: string
  /** `roleStatus` and the line under the text, for the buyer and for the gamer. */
  buyer: [StdsrvRoleStatus, string]
  gamer?: [StdsrvRoleStatus, string]
  /** Nobody can write any more, and the gamer is free again. */
  isMute?: true
  /** The service is interrupted until somebody answers. */
  isAbnormal?: true
}

// prettier-ignore
export const states: Record<State, StateInfo> = {
  alone:        { text: '咨询中',   buyer: ['ZX_MATCH', ''] },
  talking:      { text: '咨询中',   buyer: ['ZX_TALK', ''] },
  frozen:       { text: '咨询结束', buyer: ['ZX_FREEZE', ''], isMute: true },
  gone:         { text: '咨询结束', buyer: ['ZX_FREEZE', ''], isMute: true },
  MATCH:        { text: '匹配中',   buyer: ['DD_MATCH', '正在为你匹配合适的vez，请稍候'] },
  WAIT_START:   { text: '待开始',   buyer: ['DD_WAIT_START', 'vez已就位，即将开始服务'], gamer: ['DD_WAIT_START', '请与客户沟通后开始服务'] },
  SRVING:       { text: '服务中',   buyer: ['DD_SRVING', '服务结束后请确认完成'], gamer: ['JD_SRVING', '服务结束后请上传凭证'] },
  asked:        { text: '服务中',   buyer: ['DD_SRVING', 'vez正在等你，请尽快响应'], gamer: ['JD_SRVING', '正在等待客户响应'], isAbnormal: true },
  over:         { text: '服务中',   buyer: ['DD_SRVING', '你已超时未响应，请进入服务群处理'], gamer: ['JD_SRVING', '客户超时未响应，可无责离开'], isAbnormal: true },
  confirm:      { text: '服务中',   buyer: ['DD_SRVING', '客服已发起退款，请确认'], gamer: ['JD_SRVING', '客服已发起退款，等待客户确认'], isAbnormal: true },
  CANCELING:    { text: '取消中',   buyer: ['DD_REFUNDING', '已申请取消，请等待客服处理'], gamer: ['JD_SRVING', '客户申请取消，客服正在处理'], isAbnormal: true },
  WAIT_COMMENT: { text: '待评价',   buyer: ['DD_FINISH', '服务已完成，给vez一个评价吧'], isMute: true },
  FINISH:       { text: '已完成',   buyer: ['DD_FINISH', '服务已完成，期待下次再见'], gamer: ['JD_FINISH', '服务已完成，收入在完成3天后到账'], isMute: true },
  REFUNDING:    { text: '退款中',   buyer: ['DD_REFUNDING', '客服正在处理，请稍等'], gamer: ['JD_FINISH', '客户发起了售后申诉，客服正在处理'], isMute: true },
  REFUNDFAIL:   { text: '退款被拒', buyer: ['DD_FINISH', '客服拒绝了该退款'], gamer: ['JD_FINISH', '客服拒绝了退款，收入照常结算'], isMute: true },
  REFUND:       { text: '已退款',   buyer: ['DD_REFUND', 'V币已退回你的钱包'], gamer: ['JD_REFUND', '订单已退款，本单没有收入'], isMute: true },
  CANCEL:       { text: '已取消',   buyer: ['DD_CANCEL', '订单已取消，V币已退回你的钱包'], gamer: ['JD_CANCEL', '订单已取消'], isMute: true },
}

/** The state as one side reads it. The gamer doesn't wait for a comment: for them the order is finished. */
export function viewOf(actual: State, isGamer: boolean) {
  const state = isGamer && actual === 'WAIT_COMMENT' ? 'FINISH' : actual
  const { text, buyer, gamer = buyer } = states[state]
  const [roleStatus, tips] = isGamer ? gamer : buyer
  return { state, text, roleStatus, tips }
}

export function orderStatusOf(state: State): StdsrvOrderStatus {
  if (state === 'alone' || state === 'talking' || state === 'frozen' || state === 'gone')
    throw new Error(`A group in "${state}" has no order`)
  return state === 'asked' || state === 'over' || state === 'confirm' ? 'SRVING' : state
}
