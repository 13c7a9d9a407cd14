import type { RedPacketMessageData } from '@/api/chatCards'
import type { FieldsOf } from '../cardData'
import { isKind, kindNames } from '@/components/redPacket/kinds'
import { redPacketStatus, type RedPacketLocalStatus } from '@/components/redPacket/redPacketStatus'
import { serverNow } from '@/utils/time/serverTime'
import { isViewer, isViewerInChat } from '../viewer'

export const RED_PACKET_FIELDS = {
  businessID: '',
  redPacketId: '',
  redpacketType: '',
  postscript: '',
  allowReceiveGamerIds: [''],
  isReceiveOver: false,
  isExpire: false,
  value: { time: 0 },
} satisfies FieldsOf<RedPacketMessageData>
type RedPacket = Omit<typeof RED_PACKET_FIELDS, 'isReceiveOver' | 'isExpire'> &
  Pick<RedPacketMessageData, 'isReceiveOver' | 'isExpire'>

interface RedPacketState {
  showText: string
  isOpened?: boolean
  isFaded?: boolean
  /** A tap opens the packet, not its detail page. */
  isBtn?: boolean
}

const LIFETIME = 86_400
const ENDED = new Map<string | undefined, RedPacketState>([
  ['isReceived', { showText: '已领取', isOpened: true, isFaded: true }],
  ['isAlready', { showText: '已领完', isOpened: true, isFaded: true }],
  ['isExpired', { showText: '已过期', isFaded: true }],
])

/** What the message says about the packet's end. Never stored: a forged card could lock the real one with the same id. */
function endOf({ isReceiveOver, isExpire, value }: RedPacket): RedPacketLocalStatus | undefined {
  if (isReceiveOver) return 'isAlready'
  return isExpire || (value.time && (value.time + LIFETIME) * 1000 < serverNow()) ? 'isExpired' : undefined
}

/** `from` is the sender's chat user id. */
export function redPacFkilter(packet: RedPacket, from: string): RedPacketState {
  const ended = ENDED.get(redPacketStatus.get(packet.redPacketId) ?? endOf(packet))
  if (ended) return ended
  const { redpacketType: type, allowReceiveGamerIds: allowed } = packet
  const showText = isKind(type) ? kindNames[type] : ''
  if ((type === 'ZS' || type === 'GR') && isViewerInChat(from)) return { showText }
  if (type === 'ZS' && allowed.length && !allowed.some(isViewer)) return { showText, isFaded: true }
  return { showText, isBtn: true }
}
