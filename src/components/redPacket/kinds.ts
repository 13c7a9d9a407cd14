import type { RedPacketType } from '@/api/redPacket'

export const kindNames: Record<RedPacketType, string> = {
  GR: '普通红包',
  PT: '普通红包',
  SQ: '拼手气红包',
  ZS: '专属红包',
}

export const isKind = (text = ''): text is RedPacketType => Object.hasOwn(kindNames, text)

/** Only one person may open it. */
export const isForOne = (kind: RedPacketType) => kind === 'GR' || kind === 'ZS'
