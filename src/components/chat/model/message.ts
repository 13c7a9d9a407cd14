import type { ChatMessage, MessageContent, MessageType } from '@/api/chat'
import { readRecord } from '@/utils/readRecord'
import { isPlayer } from '../cards/viewer'

export type MessageOf<Type extends MessageType> = Extract<ChatMessage, { type: Type }>

/** The kind of a custom message; empty for every other message and for unreadable data. */
export function businessIDOf(content: MessageContent): string {
  const kind = content.type === 'TIMCustomElem' && readRecord(content.payload.data).businessID
  return typeof kind === 'string' ? kind : ''
}

export const isBusinessID = (content: MessageContent, ...kinds: string[]) => kinds.includes(businessIDOf(content))

/** The sender's name in this conversation. */
export const showName = ({ nameCard, nick, from }: ChatMessage) => nameCard || nick || from

/** Shown in place of a message that this app can't render. */
export const UNREADABLE = '[无法查看当前消息,请升级APP]'

const LABELS: Record<MessageType, string> = {
  TIMTextElem: '',
  TIMGroupTipElem: '[群提示]',
  TIMCustomElem: '[自定义消息]',
  TIMFaceElem: '[动画表情]',
  TIMImageElem: '[图片]',
  TIMSoundElem: '[语音]',
  TIMVideoElem: '[视频]',
  TIMFileElem: '[文件]',
  TIMLocationElem: '[位置]',
  TIMRelayElem: '[聊天记录]',
}

/** A message in one line, for quotes and previews. A text keeps its emoji keys. */
export const abstractOf = (content: MessageContent) =>
  content.type === 'TIMTextElem' ? content.payload.text : LABELS[content.type]

/** The name above a received message: in a group the sender's, from an official account its agent's. */
export function nameLineOf(message: ChatMessage): string {
  if (message.flow === 'out') return ''
  if (message.conversationType === 'GROUP') return showName(message)
  if (isPlayer(message.from)) return ''
  const kfInfo = readRecord(message.cloudCustomData).kfInfo as { kf?: { nickName?: unknown } } | undefined
  return typeof kfInfo?.kf?.nickName === 'string' ? kfInfo.kf.nickName : ''
}

/** Cards belong to the chat that they were made for: an order or a red packet is not passed on. */
export const canForward = ({ status, type, isRevoked, hasRiskContent }: ChatMessage) =>
  status === 'success' && type !== 'TIMCustomElem' && type !== 'TIMGroupTipElem' && !isRevoked && !hasRiskContent
