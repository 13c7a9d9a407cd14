import type { RedPacketDetail } from '@/api/redPacket'
import { isForOne } from '../kinds'

/** The line about a packet from which the viewer has got nothing. */
export function statusText({ status, redPacketType, receiveType }: RedPacketDetail): string | undefined {
  if (status === 'expires') return '红包已过期'
  if (redPacketType === 'GR') return undefined
  if (status === 'all_received') return isForOne(redPacketType) ? '红包已被领取' : '手慢了，红包已领完'
  // Whoever reads a post may win from its packet.
  return status === 'no_receive' && !receiveType ? '等待指定成员领取' : undefined
}
