import type { ChatMessage, MessageType } from './chat'
import type { Id } from './common'

/** A user's consultation with a butler, as both sides see it. */
export interface KfSession {
  sessionId: Id
  /** "WIP" while it is in progress. Any other value is a text to show. */
  status: string
  createDt: string
  gameName: string
  gameAvatar: string
  /** Without it, a service butler can't write an order from the session. */
  gamerId?: Id
  gamerNickName: string
  gamerAvatar: string
  kfId: Id
  kfNickName: string
  kfAvatar: string
  /** May hold emoji keys. */
  lastMsg?: string
  lastMsgDt?: string
  /** How many messages the butler has not read. */
  msgCount: number
  isRating: boolean
}

export interface KfMessage {
  sessionMsgId: Id
  /** The id under which the agent's app sent it. */
  uid?: string
  dir: 'USER-TO-KF' | 'KF-TO-USER'
  msgType: MessageType
  /** Takes the place of `msgType`. */
  type?: MessageType
  /** Absent for "success". */
  status?: ChatMessage['status']
  /** JSON with capitalised keys: `Text`; `Index` and `Data`; `ImageInfoArray`; `Data`, `Desc` and `Ext`. */
  msgBody?: string
  /** The content of the other types. */
  payload?: object
  /** Opaque: it is only passed back, as `lastMsgDt`. */
  msgTime: string
  /** Seconds. */
  time?: number
  /** The sender's chat user id. */
  from?: string
  userInfo: { avatar: string; nickName: string }
  kfInfo: { avatar: string; nickName: string }
  isKfRead: boolean
  isUserRead: boolean
  isRevoked?: boolean
  hasRiskContent?: boolean
}

export interface KfPayloads {
  TIMTextElem: { text: string; atUserList?: string[] }
  TIMFaceElem: { index: number; data: string }
  TIMImageElem: { imgUrl: string; imgSize: number; imgWidth: number | 'auto'; imgHeight: number | 'auto' }
}

export interface KfSendRequest {
  sessionId: Id
  /** Made on the device. A request that repeats one is stored only once. */
  uid: string
  type: keyof KfPayloads
  payload: KfPayloads[keyof KfPayloads]
  /** The payload as JSON; a picture has none. */
  msgBody?: string
}

interface OfSession {
  sessionId: Id
}
interface Cursor extends OfSession {
  /** A `msgTime`; empty for none. */
  lastMsgDt: string
}

/** One customer-service session and its messages. Lists of messages have the oldest first. */
export interface KfSessionApi {
  'GET /kf/userside/getSessionInfo': { input: OfSession; reply: KfSession }
  /** The page before the cursor. */
  'POST /kf/userside/getKfSessionMessagess': { input: Cursor; reply: KfMessage[] }
  'POST /kf/userside/userStopSession/:sessionId': { input: OfSession }

  'GET /kf/kfside/getSessionInfo': { input: OfSession; reply: KfSession }
  /** The sessions in progress, and always the one that is named. */
  'POST /kf/kfside/getMyWipServiceList': { input: OfSession; reply: KfSession[] }
  /** The page before the cursor. */
  'GET /kf/kfside/getHistoryMessages': { input: Cursor; reply: KfMessage[] }
  /** Everything after the cursor. */
  'GET /kf/kfside/getLastMessages': { input: Cursor; reply: KfMessage[] }
  'GET /kf/kfside/readAll': { input: OfSession }
  /** Replies with the `msgTime` of the stored message. */
  'POST /kf/kfside/sendKfMessage': { input: KfSendRequest; reply: string }
  'POST /kf/kfside/inviteRating?sessionId=:sessionId': { once: true }
}

declare module './contract' {
  interface Endpoints extends KfSessionApi {}
}
