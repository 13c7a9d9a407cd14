import type { MessageContent } from '../../src/api/chat'
import type { KfMessage, KfSession } from '../../src/api/kfSession'
import { preview } from '../chat/rooms'
import { chatUser } from '../chat/users'
import { formatDateTime, formatIfSet } from '../dates'
import type { World } from '../world'
import { unreadIn, type Entry, type Session } from './records'

function contentOf({ content, message }: Entry): MessageContent {
  return content ?? (message.isRevoked ? { type: 'TIMTextElem', payload: { text: '' } } : message.content)
}

function lastMsgOf(entry: Entry): string {
  const content = contentOf(entry)
  if (entry.message.isRevoked) return '撤回了一条消息'
  return (content.type === 'TIMCustomElem' && content.payload.description) || preview(content)
}

export function toSession({ gamers, games }: World, session: Session): KfSession {
  const { sessionId, butler } = session
  const [gamer, game, last] = [gamers.get(session.gamerId), games.get(session.gameId), session.entries.at(-1)]
  return {
    sessionId,
    status: session.isOpen ? 'WIP' : '已结束',
    createDt: formatDateTime(session.startedAt),
    gameName: game?.name ?? '',
    gameAvatar: game?.logo ?? '',
    gamerId: session.gamerId,
    gamerNickName: gamer?.nickName ?? '',
    gamerAvatar: gamer?.avatar ?? '',
    kfId: butler.kfId,
    kfNickName: butler.name,
    kfAvatar: butler.avatar,
    lastMsg: last && lastMsgOf(last),
    lastMsgDt: formatIfSet(last?.at),
    msgCount: unreadIn(session).length,
    isRating: !!session.rating,
  }
}

function bodyOf({ type, payload }: MessageContent): Pick<KfMessage, 'msgBody' | 'payload'> {
  const body = (fields: object) => ({ msgBody: JSON.stringify(fields) })
  if (type === 'TIMTextElem') return body({ Text: payload.text })
  if (type === 'TIMFaceElem') return body({ Index: payload.index, Data: payload.data })
  if (type === 'TIMCustomElem') return body({ Data: payload.data, Desc: payload.description, Ext: payload.extension })
  return type === 'TIMImageElem' ? body(payload) : { payload }
}

export function toMessage({ gamers }: World, { gamerId, butler }: Session, entry: Entry): KfMessage {
  const { serial, uid, dir, message, isKfRead } = entry
  const gamer = gamers.get(gamerId)
  const content = contentOf(entry)
  return {
    ...bodyOf(content),
    sessionMsgId: String(serial),
    uid,
    dir,
    msgType: content.type,
    msgTime: String(serial),
    time: Math.floor(entry.at / 1000),
    from: message.from,
    userInfo: { avatar: gamer?.avatar ?? '', nickName: gamer?.nickName ?? '' },
    kfInfo: { avatar: butler.avatar, nickName: butler.name },
    isKfRead,
    isUserRead: dir === 'USER-TO-KF' || message.readers.has(chatUser(gamerId)),
    isRevoked: message.isRevoked,
    hasRiskContent: message.hasRiskContent,
  }
}
