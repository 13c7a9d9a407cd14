import type { ChatMessage, MessageContent } from '@/api/chat'
import type { KfMessage } from '@/api/kfSession'
import { readRecord } from '@/utils/readRecord'

/** The form that the chat's components render. */
export type KfDisplayMessage = ChatMessage

/** The agent's own message keeps the id under which it was first shown. */
export const messageIdOf = ({ uid, sessionMsgId }: KfMessage) => uid || String(sessionMsgId)

function payloadOf({ msgType, msgBody, payload = {} }: KfMessage): object {
  const body = readRecord(msgBody)
  if (msgType === 'TIMFaceElem' && body.Data) return { index: body.Index, data: body.Data }
  if (body.Data) return { data: body.Data, description: body.Desc ?? '', extension: body.Ext ?? '' }
  if (body.Text) return { text: body.Text }
  return body.ImageInfoArray ? body : payload
}

/** Without its `sequence`, which the transport gives it. */
export function toDisplayMessage(record: KfMessage, isUserHistory: boolean): KfDisplayMessage {
  const isFromUser = record.dir === 'USER-TO-KF'
  const sender = isFromUser ? record.userInfo : record.kfInfo
  const isPeerRead = isFromUser ? record.isKfRead : record.isUserRead
  return {
    // Unchecked, as in any chat: elements and cards validate the payload that they read.
    ...({ type: record.type ?? record.msgType, payload: payloadOf(record) } as MessageContent),
    // The agent chooses the `uid`, so it must not be able to hide one of the user's messages from the user.
    ID: isUserHistory ? String(record.sessionMsgId) : messageIdOf(record),
    conversationID: '',
    conversationType: 'C2C',
    to: '',
    from: record.from ?? '',
    nick: sender?.nickName ?? '',
    avatar: sender?.avatar ?? '',
    nameCard: '',
    flow: isFromUser === isUserHistory ? 'out' : 'in',
    time: record.time ?? 0,
    sequence: 0,
    // Only the agent can send a message again.
    status: isFromUser || isUserHistory ? 'success' : (record.status ?? 'success'),
    isRevoked: !!record.isRevoked,
    hasRiskContent: record.hasRiskContent,
    isPeerRead,
    needReadReceipt: false,
    readReceiptInfo: { isPeerRead, readCount: 0, unreadCount: 0 },
    cloudCustomData: '',
  }
}
