import type { Component } from 'vue'
import type { ChatMessage, MessageType } from '@/api/chat'
import type { BusinessID } from '@/api/chatCards'
import MessageElement from '../elements/MessageElement.vue'
import type { MessageLayout } from '../model/chat'
import { businessIDOf } from '../model/message'
import CustomConsultion from './generic/CustomConsultion.vue'
import CustomEvaluation from './generic/CustomEvaluation.vue'
import CustomOrderLink from './generic/CustomOrderLink.vue'
import CustomTextLink from './generic/CustomTextLink.vue'
import CustomGroupInvite from './group/CustomGroupInvite.vue'
import MessageCustom from './MessageCustom.vue'
import CustomCommonView from './notices/CustomCommonView.vue'
import CustomCustomerEvaluateView from './notices/CustomCustomerEvaluateView.vue'
import CustomInviteAnswer from './notices/CustomInviteAnswer.vue'
import CustomWeeklyMsg from './notices/CustomWeeklyMsg.vue'
import CustomButlerOrder from './orders/CustomButlerOrder.vue'
import CustomButlerStatus from './orders/CustomButlerStatus.vue'
import CustomC2cComment from './orders/CustomC2cComment.vue'
import CustomC2cOrder from './orders/CustomC2cOrder.vue'
import CustomC2cProof from './orders/CustomC2cProof.vue'
import CustomC2cSkuInfo from './orders/CustomC2cSkuInfo.vue'
import CustomGamerInfo from './orders/CustomGamerInfo.vue'
import CustomSrvEvaluate from './orders/CustomSrvEvaluate.vue'
import CustomSrvVoucher from './orders/CustomSrvVoucher.vue'
import CustomRedPacket from './redPacket/CustomRedPacket.vue'
import MessageTip from './tips/MessageTip.vue'
import RedPacketTip from './tips/RedPacketTip.vue'

const row = (component?: Component): MessageLayout => ({ component, frame: 'row' })
const card = (component: Component): MessageLayout => ({ component, frame: 'card' })
const bare = (component: Component): MessageLayout => ({ component, frame: 'bare' })
const withAvatar = (layout: MessageLayout): MessageLayout => ({ ...layout, hasAvatar: true })
const element = (frame: MessageLayout['frame']) => withAvatar({ component: MessageElement, frame })

const BY_TYPE: Record<MessageType, MessageLayout> = {
  TIMTextElem: element('bubble'),
  TIMSoundElem: element('bubble'),
  TIMFileElem: element('bubble'),
  TIMFaceElem: element('bare'),
  TIMImageElem: element('media'),
  TIMVideoElem: element('media'),
  TIMLocationElem: element('media'),
  TIMRelayElem: element('media'),
  TIMGroupTipElem: row(MessageTip),
  TIMCustomElem: card(MessageCustom),
}

const BY_KIND: Record<BusinessID, MessageLayout> = {
  group_create: row(MessageTip),
  system_center_tips_msg: row(MessageTip),
  rights_remind_msg: row(MessageTip),
  kf_reward: row(MessageTip),
  receive_red_packet_msg: row(RedPacketTip),
  receive_vcoin_red_packet_msg: row(RedPacketTip),

  send_red_packet_msg: withAvatar(bare(CustomRedPacket)),
  send_vcoin_red_packet_msg: withAvatar(bare(CustomRedPacket)),
  invite_join_group_msg: withAvatar(card(CustomGroupInvite)),

  common_message: bare(CustomCommonView),
  customized_weekly_push: withAvatar(card(CustomWeeklyMsg)),
  wenda_invited_replier: withAvatar(bare(CustomInviteAnswer)),
  kf_invite_rating: row(CustomCustomerEvaluateView),
  kf_rated: row(CustomCustomerEvaluateView),

  customized_skill_srv_created: withAvatar(bare(CustomButlerOrder)),
  customized_skill_srv_apply_refund: withAvatar(bare(CustomButlerOrder)),
  customized_skill_srv_status_changed: card(CustomButlerStatus),

  c2c_sku_info: withAvatar(card(CustomC2cSkuInfo)),
  c2c_srv_order: card(CustomC2cOrder),
  c2c_upload_proof: card(CustomC2cProof),
  c2c_order_comment: row(CustomC2cComment),

  stdsrv_wait_commit: row(CustomSrvEvaluate),
  stdsrv_commited: row(CustomSrvEvaluate),
  stdsrv_commited_for_qvp: row(CustomSrvEvaluate),
  stdsrv_action_echo: row(),
  stdsrv_finish_proof: withAvatar(card(CustomSrvVoucher)),
  game_account: withAvatar(card(CustomGamerInfo)),

  consultion: card(CustomConsultion),
  evaluation: card(CustomEvaluation),
  order: card(CustomOrderLink),
  text_link: card(CustomTextLink),

  customized_member_card_helper: withAvatar(card(MessageCustom)),
  group_custom_msg_center: card(MessageCustom),
  service_order_msg: card(MessageCustom),
}

/** All kinds of cards. */
export const cardKinds = Object.keys(BY_KIND)

const isKnown = (kind: string): kind is BusinessID => Object.hasOwn(BY_KIND, kind)

export function layoutOf(message: ChatMessage): MessageLayout {
  const kind = businessIDOf(message)
  if (isKnown(kind)) return BY_KIND[kind]
  return Object.hasOwn(BY_TYPE, message.type) ? BY_TYPE[message.type] : BY_TYPE.TIMCustomElem
}
