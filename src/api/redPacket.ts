import type { AmountText, PageQuery } from './common'

/** Equal shares, lucky shares, for one member of a group, or for the partner of a one-to-one chat. */
export type RedPacketType = 'PT' | 'SQ' | 'ZS' | 'GR'

/** Paid with money, or with coins. */
export type RedPacketCurrency = 'CASH' | 'V'

/** "no_receive": it waits for somebody else. */
export type RedPacketStatus = 'wait_receive' | 'received' | 'all_received' | 'no_receive' | 'expires'

export interface RedPacketSendBody {
  redPacketType: RedPacketType
  receiveType: string
  postscript: string
  /** In all. */
  amount: AmountText
  /** Of one share; not for lucky ones. */
  unitAmount?: AmountText
  quantity?: string | number
  /** Gamer ids, for a packet that only one person may open. */
  receiveGamerIds?: string[]
  /** The chat group's id. */
  imRoomId?: string
}

/** Somebody who took a share, or who is yet to take it. */
export interface RedPacketReceiveResult {
  gamerId: string
  receiveGamerAvatar: string
  receiveGamerName: string
  receiveDt: string
  isReceive: boolean
  amount?: AmountText
  isBestLuck?: boolean
}

/** A red packet as the viewer sees it. */
export interface RedPacketDetail {
  /** The sender. */
  gamerId: string
  avatar: string
  sendGamerName: string
  createDt: string
  postscript?: string
  status: RedPacketStatus
  redPacketType: RedPacketType
  redPacketTypeName: string
  /** What wins a share of a post's packet: a like, or a comment. */
  receiveType?: 'DZ' | 'PL'
  myReceiveAmount?: AmountText
  receiveQuantity: number
  quantity: number
  amount: AmountText
  receiveAmount: AmountText
  groupId?: string
  groupName?: string
  /** Absent while there is none. Coin packets use the first, paid ones the second. */
  vcoinRedPacketReceiveResults?: RedPacketReceiveResult[]
  redPacketReceiveResults?: RedPacketReceiveResult[]
}

/** Empty if nothing was won. */
interface Opened {
  reply: { amount: AmountText } | null
}

export interface RedPacketApi {
  'POST /vcoinRedPacket/sendVcoinRedPacket': { once: true; input: RedPacketSendBody; reply: { redpacketId: string } }
  'POST /redPacket/sendRedPacket': {
    input: RedPacketSendBody
    /** `appPayInfo` is the order for Alipay. */
    reply: { redpacketId: string; appPayInfo: string }
  }
  'GET /redPacket/queryPayStatus/:redpacketId': { reply: { status: 'SUCCESS' | 'FAIL' | 'PAYING' } }
  'GET /vcoinRedPacket/getVcoinRedPacketDetail/:redPacketId': { reply: RedPacketDetail }
  'GET /redPacket/getRedPacketDetail/:redPacketId': { reply: RedPacketDetail }
  'POST /vcoinRedPacket/openVcoinRedPacket/:redPacketId': Opened
  'POST /redPacket/openRedPacket/:redPacketId': Opened
}

/** A cash red packet that was sent, or the share of one that was received. */
export interface MyRedPacketRow {
  redPacketType: RedPacketType
  redPacketTypeName: string
  /** Yuan. */
  amount: AmountText
  /** Received only, like `receiveDt`. */
  sendGamerName?: string
  receiveDt?: string
  /** Sent only. */
  sendDt?: string
}

export interface RedPacketFilter {
  /** "2025-03", or empty for all time. */
  tradingDt: string
}

interface List {
  input: RedPacketFilter & PageQuery
  reply: MyRedPacketRow[]
}
interface Statistics {
  input: RedPacketFilter
  reply: { totalAmount?: AmountText }
}

export interface MyRedPacketApi {
  'POST /redPacket/getMyReceiveRedpackets': List
  'POST /redPacket/getMySendRedpackets': List
  'POST /redPacket/getMyReceiveRedpacketStatistics': Statistics
  'POST /redPacket/getMySendRedpacketStatistics': Statistics
}

declare module './contract' {
  interface Endpoints extends RedPacketApi, MyRedPacketApi {}
}
