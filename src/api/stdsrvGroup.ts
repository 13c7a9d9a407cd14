import type { Id } from './common'
import type { StdsrvBizType } from './stdsrvOrder'

// The service group: the chat in which a standard service is talked over and carried out.

export type StdsrvMemberType = 'stdsrv_customer' | 'stdsrv_gamer' | 'stdsrv_kf'

/** ZX: a consultation. DD: an order as its customer sees it. JD: as its gamer does, once it has started. */
export type StdsrvRoleStatus =
  | `ZX_${'MATCH' | 'TALK' | 'FREEZE'}`
  | `DD_${'MATCH' | 'WAIT_START' | 'SRVING' | 'FINISH' | 'REFUNDING' | 'REFUND' | 'CANCEL'}`
  | `JD_${'SRVING' | 'FINISH' | 'REFUND' | 'CANCEL'}`

export type StdsrvOperateCode =
  | 'CUSTOMER_CREATE_ORDER'
  | 'CUSTOMER_FINISH_ORDER'
  | 'CUSTOMER_ONE_MORE_ORDER'
  | 'CUSTOMER_CHANGE_GAMER'
  | 'CUSTOMER_CANCEL_ORDER'
  | 'CUSTOMER_SRV_ERROR_APPEAL'
  | 'CUSTOMER_AFTER_SALES_APPEAL'
  | 'QVP_START_SERVICE'
  | 'QVP_FINISH_ORDER'
  | 'QVP_ERROR_APPEAL'

export interface StdsrvMember {
  type: StdsrvMemberType
  gamerId: string
  gamerAvatar: string
  gamerNickName: string
  /** The game role that the member has sent to the group; empty without one. */
  gamerCharacterName: string
  gamerServerName: string
}

/** The gamer has reported that the customer doesn't respond. */
export interface TimeoutNotice {
  timeIsOver: boolean
  /** The customer may go on with another gamer. */
  canContinue: boolean
  waitExpireSec: number
}

/** What waits for the viewer's answer. */
export type ActionableNotice =
  | { hasActionableNotify: false }
  | { hasActionableNotify: true; actionableNotifyType: 'TIMEOUT_ACK'; actionableNotifyInfo: TimeoutNotice }
  /** Staff propose a refund; `countDownSec` is absent once it can no longer be refused. */
  | {
      hasActionableNotify: true
      actionableNotifyType: 'CANCEL_CONFIRM'
      actionableNotifyInfo: { countDownSec?: number }
    }

/** The state of a service group as one member sees it. */
export interface StdsrvBizInfo {
  groupType: 'stdsrv_consulting' | 'stdsrv_order'
  groupMemberType: StdsrvMemberType
  roleStatus: StdsrvRoleStatus
  operateList: { code: StdsrvOperateCode; desc: string }[]
  memberList: StdsrvMember[]
  /** 13 digits that rise with every change, like the heartbeat's reply and the group's "biz_lastupdate" field. */
  lastUpdateStr: string
  actionableNotifyInfo: ActionableNotice
  reportCustomerAbnormalDelayTimeMinute: number
  isMute: boolean
  bizType: StdsrvBizType
  gameInfo: { gameId: string }

  // In order groups:
  orderInfo?: {
    orderId: string
    orderRefundId?: string
    orderStatusStr: string
    orderStatusDesc: string
    quantity: number
    gamerIsUploadProof: boolean
  }
  orderComment?: { star: number; content: string; imgList: string[] }

  // In consulting groups:
  productInfo?: {
    productId: string
    productFaceImg: string
    productName: string
    productPrice: number
    afterCouponPrice?: number
    isUseCoupon: boolean
    productSkuName: string
  }
  consultingId?: string
  customerIsSendMsg?: boolean
}

export interface ChangeQvpPreCheck {
  /** The rest of the cooldown after a replacement; 0 without one. */
  changeQvpRemainSec: number
  maxChangeTimes: number
  remainTimes: number
  changeQvpCdMin: number
  /** May stress one part with 【】. */
  changeQvpCdTips: string
}

export interface ReportCustomerPreCheck {
  reportCustomerAbnormalDelayTimeMinute: number
  /** How long the service has run, in words. */
  currenDtStr: string
  canReport: boolean
}

/** The customer's report of a gamer who claimed to get no response. */
export interface TipOff {
  isTipOffQvp?: boolean
  tipOffReason?: string
}

/** The `data` of the cards that the server sends into a service group. */
export type StdsrvCard =
  | { businessID: 'stdsrv_wait_commit'; orderAutoGreatCommentDay: number }
  | { businessID: 'stdsrv_commited'; star: number }
  | { businessID: 'stdsrv_commited_for_qvp' }
  | { businessID: 'stdsrv_action_echo' }
  /** `images` are joined by ",". */
  | { businessID: 'stdsrv_finish_proof'; qvpNickName: string; text: string; images: string }

export interface StdsrvGroupApi {
  /** Replies with the id of the group. */
  'POST /stdsrv/order/createConsulting': { input: { productId: Id }; reply: string }
  'GET /stdsrv/order/getBizInfoForSession/:imGroupId': { reply: StdsrvBizInfo }
  /** The customer's heartbeat: a gamer is only sought for a consultation while it goes on. */
  'GET /stdsrv/order/heart/:imGroupId': { reply: string }
  'GET /stdsrv/order/getLastUpdate/:imGroupId': { reply: string }
  'POST /stdsrv/order/recordSendMsg/:imGroupId': {}
  'POST /stdsrv/order/sendGameAccount': { input: { imGroupId: Id; gameAccountId: Id } }
  'POST /stdsrv/order/callKf/:imGroupId': {}

  'POST /stdsrv/order/qvpStartService/:imGroupId': {}
  'POST /stdsrv/order/finishOrder/:imGroupId': { once: true }

  'GET /stdsrv/order/getReplaceGamerReasonList': { reply: string[] }
  'GET /stdsrv/order/changeQvpPreCheck/:imGroupId': { reply: ChangeQvpPreCheck }
  'POST /stdsrv/order/changeQvp': { input: { imGroupId: Id; changeGamerIdList: Id[]; changeReason?: string } }
  'GET /stdsrv/order/serviceAppealPreCheck/:imGroupId': {}
  'POST /stdsrv/order/serviceAppeal/:imGroupId': {}

  'GET /stdsrv/order/reportCustomerAbnormalPreCheck/:imGroupId': { reply: ReportCustomerPreCheck }
  /** Replies with the seconds that the customer has to respond. */
  'POST /stdsrv/order/reportCustomerAbnormal/:imGroupId': { reply: number }
  'POST /stdsrv/order/echoForAbnormal/:imGroupId': {}
  'POST /stdsrv/order/qvpExitForAbnormal/:imGroupId': {}
  'POST /stdsrv/order/continueOrderForAbnormal': { input: { imGroupId: Id } & TipOff }
  /** Refuses the refund that staff have proposed. */
  'POST /stdsrv/order/rejectCancel/:imGroupId': {}
}

declare module './contract' {
  interface Endpoints extends StdsrvGroupApi {}
}
