import { h } from 'vue'
import type { ChatMessage } from '@/api/chat'
import type { BusinessID } from '@/api/chatCards'
import type { CustomMessage } from '@/components/chat/cards/cardData'
import { layoutOf } from '@/components/chat/cards/layout'
import MessageCustom from '@/components/chat/cards/MessageCustom.vue'
import CustomCustomerEvaluateView from '@/components/chat/cards/notices/CustomCustomerEvaluateView.vue'
import type { MessageLayout } from '@/components/chat/model/chat'
import { businessIDOf } from '@/components/chat/model/message'
import CustomServiceOrder from './CustomServiceOrder.vue'
import SessionNote from './SessionNote.vue'

/** These look as in the ordinary chat. Its other cards need flows that a session does not have. */
const SHARED: string[] = [
  'system_center_tips_msg',
  'rights_remind_msg',
  'receive_red_packet_msg',
  'receive_vcoin_red_packet_msg',
  'send_red_packet_msg',
  'send_vcoin_red_packet_msg',
  'invite_join_group_msg',
  'common_message',
  'customized_weekly_push',
  'customized_member_card_helper',
  'wenda_invited_replier',
  'consultion',
  'evaluation',
  'order',
  'text_link',
] satisfies BusinessID[]

const UNKNOWN: MessageLayout = { component: MessageCustom, frame: 'card' }
const BUTLER_ORDER: MessageLayout = { component: MessageCustom, frame: 'bare', hasAvatar: true }

type Props = { message: CustomMessage }
const Rated = ({ message }: Props) => h(CustomCustomerEvaluateView, { message, isReadonly: true })

/** How a session's list renders a message, for the agent or for the user who reads it back. */
export function kfLayoutOf(isUserHistory: boolean) {
  const Note = ({ message }: Props) => h(SessionNote, { message, isUserHistory })
  const own = new Map<string, MessageLayout>([
    ['kf_rated', { component: Rated, frame: 'row' }],
    ['kf_invite_rating', { component: Note, frame: 'row' }],
    ['kf_reward', { component: Note, frame: 'row' }],
    ['service_order_msg', { component: CustomServiceOrder, frame: 'card' }],
    ['customized_skill_srv_created', BUTLER_ORDER],
    ['customized_skill_srv_apply_refund', BUTLER_ORDER],
  ] satisfies [BusinessID, MessageLayout][])

  return (message: ChatMessage): MessageLayout => {
    const kind = businessIDOf(message)
    return !kind || SHARED.includes(kind) ? layoutOf(message) : (own.get(kind) ?? UNKNOWN)
  }
}
