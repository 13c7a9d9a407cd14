import type { C2cOrderCardData } from './c2cChat'
import type { C2cSku } from './c2cSku'
import type { Id } from './common'
import type { RedPacketType } from './redPacket'
import type { ButlerOrderMessageData } from './customizedOrder'
import type { StdsrvCard } from './stdsrvGroup'

// The `data` of custom chat messages. Ids of people are gamer ids unless a comment says otherwise.

/** What a message keeps of the one it quotes, under `messageReply` of its `cloudCustomData`. */
export interface Quote {
  messageID: string
  messageSequence: number
  messageSender: string
  messageAbstract: string
  /** Withdrawn meanwhile. */
  isRevoked?: boolean
}

export interface RedPacketMessageData {
  businessID: 'send_red_packet_msg' | 'send_vcoin_red_packet_msg'
  redPacketId: Id
  /** Ordinary, lucky draw, exclusive, one-to-one. */
  redpacketType: RedPacketType
  postscript: string
  /** Who may take an exclusive packet; an empty list restricts nobody. */
  allowReceiveGamerIds?: Id[]
  isReceiveOver?: boolean
  isExpire?: boolean
  /** When it was sent, in seconds. */
  value?: { time: number }
}

export interface RedPacketReceiptData {
  businessID: 'receive_red_packet_msg' | 'receive_vcoin_red_packet_msg'
  /** A chat user id. */
  sendGamerId: string
  sendGamerNickName: string
  receiveGamerId: Id
  receiveGamerNickName: string
  ico: string
}

export interface GroupInviteMessageData {
  businessID: 'invite_join_group_msg'
  groupId: Id
  /** Accepting it joins without an application. */
  isGroupLeaderInvite: boolean
  groupInviteRecordId: Id
  /** The group's id in the chat. */
  imRoomId: string
  logo: string
  content: string
  activity?: string
  createDtStr: string
}

export interface KfRatingMessageData {
  businessID: 'kf_invite_rating' | 'kf_rated'
  sessionId: Id
  /** The score that was given: 2, 4, 6, 8 or 10. */
  checked?: number
  kfAvatar: string
  kfNickName: string
}

export interface CommonMessageData {
  businessID: 'common_message'
  avatar?: string
  title: string
  content: string
  /** Any address that the router takes. */
  url?: string
}

export interface WeeklyMessageData {
  businessID: 'customized_weekly_push'
  weeklyId: Id
  weeklyDt: string
  title: string
}

export interface InviteAnswerMessageData {
  businessID: 'wenda_invited_replier'
  postId: Id
  title: string
  gameName: string
  content: string
  rewardAmount?: number
  wendaDeadlineDtStr: string
}

export interface C2cSkuInfoMessageData extends C2cSku {
  businessID: 'c2c_sku_info'
}

export interface GameAccountMessageData {
  businessID: 'game_account'
  serverName: string
  characterName: string
  desc: string
}

export type CustomMessageData =
  | RedPacketMessageData
  | RedPacketReceiptData
  | GroupInviteMessageData
  | KfRatingMessageData
  | CommonMessageData
  | WeeklyMessageData
  | InviteAnswerMessageData
  | C2cSkuInfoMessageData
  | GameAccountMessageData
  | ButlerOrderMessageData
  | C2cOrderCardData
  | StdsrvCard
  | { businessID: 'system_center_tips_msg'; content: string }
  | { businessID: 'rights_remind_msg'; text: string }
  | { businessID: 'service_order_msg'; title?: string; content: string; link?: string }
  | { businessID: 'evaluation'; version: 1; score: number; comment: string }
  | { businessID: 'order'; link: string; imageUrl: string; title: string; description: string; price: string }
  | { businessID: 'text_link'; text: string; link: string }
  /** Its content is the message's `extension`. */
  | { businessID: 'consultion' }
  /** These two show the message's `description`. */
  | { businessID: 'group_create' | 'kf_reward' }
  | { businessID: 'group_custom_msg_center' | 'customized_member_card_helper' }

export type BusinessID = CustomMessageData['businessID']
export type CardOf<Kind extends BusinessID> = Extract<CustomMessageData, { businessID: Kind }>
