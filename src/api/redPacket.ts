import type { AmountText, PageQuery } from './common'

/** Equal shares, lucky shares, for one member of a group, or for the partner of a one-to-one chat. */
export type RedPacketType = 'PT' | 'SQ' | 'ZS' | 'GR'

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
  interface Endpoints extends MyRedPacketApi {}
}
