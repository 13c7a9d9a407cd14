import type { RedPacketDetail } from '@/api/redPacket'
import { isForOne } from '../kinds'

/** The line about a packet from which the viewer has got nothing. `isPost`: whoever reads the post may win from it. */
export function statusText({ status, redPacketType }: RedPacketDetail, isPost?: boolean): string | undefined {
  if (status === 'expires') return '红包已过期'
  if (redPacketType === 'GR') return undefined
  if (status === 'all_received') return isForOne(redPacketType) ? '红包已被领取' : '手慢了，红包已领完'
  return status === 'no_receive' && !isPost ? '等待指定成员领取' : undefined
}
