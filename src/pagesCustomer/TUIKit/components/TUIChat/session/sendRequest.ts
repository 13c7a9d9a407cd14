import type { ChatMessage } from '@/api/chat'
import type { Id } from '@/api/common'
import type { KfSendRequest } from '@/api/kfSession'
import type { SendOptions } from '@/components/chat/model/transport'
import { readRecord } from '@/utils/readRecord'

/** A picture's content has no place for the size of its file. */
export const withFileSize = (imgSize: number): SendOptions => ({ cloudCustomData: JSON.stringify({ imgSize }) })

/** Depends on the message alone, so that a resend repeats the first request. */
export function toSendRequest({ ID: uid, cloudCustomData, ...content }: ChatMessage, sessionId: Id): KfSendRequest {
  const { type, payload } = content
  if (type === 'TIMTextElem' || type === 'TIMFaceElem')
    return { sessionId, uid, type, payload, msgBody: JSON.stringify(payload) }
  const picture = type === 'TIMImageElem' && payload.ImageInfoArray[0]
  if (!picture) throw new Error('不支持该消息类型')
  return {
    sessionId,
    uid,
    type: 'TIMImageElem',
    payload: {
      imgUrl: picture.URL,
      imgSize: Number(readRecord(cloudCustomData).imgSize ?? 0),
      imgWidth: picture.Width || 'auto',
      imgHeight: picture.Height || 'auto',
    },
  }
}
