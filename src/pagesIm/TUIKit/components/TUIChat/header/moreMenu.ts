import type { StdsrvBizInfo, StdsrvOperateCode } from '@/api/stdsrvGroup'
import type { ChatActions } from '@/components/chat/model/actions'

declare module '@/components/chat/model/actions' {
  /** The actions that a service group's header triggers in the service flow. */
  interface ChatActions {
    goSdtsrvOrderDetail: () => void
    replaceQvp: () => void
    cancelOrder: () => void
    srvAbnormalFeedback: () => void
    afterSalesAppeal: () => void
    customerErrorAppeal: () => void
  }
}

const MENU = [
  { code: 'CUSTOMER_CHANGE_GAMER', text: '替换vez', action: 'replaceQvp' },
  { code: 'CUSTOMER_CANCEL_ORDER', text: '取消订单', action: 'cancelOrder' },
  { code: 'CUSTOMER_SRV_ERROR_APPEAL', text: '服务异常反馈', action: 'srvAbnormalFeedback' },
  { code: 'CUSTOMER_AFTER_SALES_APPEAL', text: '售后申诉', action: 'afterSalesAppeal' },
  { code: 'QVP_ERROR_APPEAL', text: '客户异常反馈', action: 'customerErrorAppeal' },
] as const satisfies { code: StdsrvOperateCode; text: string; action: keyof ChatActions }[]

export type MenuRow = (typeof MENU)[number]

/** The rows that the server allows at the moment. */
export const menuOf = ({ operateList }: Pick<StdsrvBizInfo, 'operateList'>) =>
  MENU.filter(row => operateList.some(({ code }) => code === row.code))
