import type { MessageContent } from '../../src/api/chat'
import type { ImSessionGamerInfo } from '../../src/api/c2cChat'
import type { KfRatingMessageData } from '../../src/api/chatCards'
import type { KfRatingResult } from '../../src/api/kfConsult'
import { cardContent } from '../chat'
import { preview, type Message } from '../chat/rooms'
import { chatUser, gamerIdOf, HELP } from '../chat/users'
import { mustExist } from '../reply'
import type { World } from '../world'
import { unreadIn, type Butler, type Entry, type Session } from './records'

const FIRST_NUMBER = 1000

const ratingCard = ({ sessionId, butler, rating }: Session): KfRatingMessageData => ({
  businessID: rating ? 'kf_rated' : 'kf_invite_rating',
  sessionId,
  kfAvatar: butler.avatar,
  kfNickName: butler.name,
  checked: rating?.ratingScore,
})

/**
 * Consultations. The user writes in the ordinary chat with the butler's proxy account, the butler in the session; each
 * message is in both. Whether somebody may start, rate or tip is for the routes to check.
 */
export function createSessions({ chat, clock, gamers }: World, butlers: Butler[]) {
  const sessions = new Map<string, Session>()
  const byMessage = new Map<Message, Session>()
  /** The messages with which each session's user was invited to rate. */
  const invitations = new Map<Session, string[]>()
  let serial = 0

  const where = (fits: (session: Session) => boolean) => [...sessions.values()].filter(fits)
  const openWith = (gamerId: string, proxyId: string) =>
    where(one => one.isOpen && one.gamerId === gamerId && one.butler.proxyId === proxyId)[0]
  const noticeRoom = ({ kfId }: Butler) => chat.room(chatUser(kfId), `C2C${HELP}`)
  const nameOf = ({ gamerId }: Session) => gamers.get(gamerId)?.nickName ?? ''

  function store(session: Session, entry: Omit<Entry, 'serial' | 'at'>): Entry {
    const stored = { ...entry, serial: ++serial, at: clock.now() }
    session.entries.push(stored)
    byMessage.set(entry.message, session)
    return stored
  }

  /** The butler's app learns of news in a session by a chat message from the notice account. */
  function notify({ butler, sessionId }: Session, text: string) {
    const cloudCustomData = JSON.stringify({ kfInfo: { sessionId } })
    chat.post(noticeRoom(butler), HELP, { type: 'TIMTextElem', payload: { text } }, { cloudCustomData })
  }

  function toUser({ butler, gamerId, sessionId }: Session, content: MessageContent): Message {
    const proxy = chatUser(butler.proxyId)
    const cloudCustomData = JSON.stringify({ kfInfo: { sessionId, kf: { nickName: butler.name } } })
    return chat.post(chat.room(proxy, `C2C${chatUser(gamerId)}`), proxy, content, {
      needReadReceipt: true,
      cloudCustomData,
    })
  }

  /** A message that the user has sent to the proxy account. */
  function receive(session: Session, message: Message) {
    store(session, { dir: 'USER-TO-KF', message, isKfRead: false })
    notify(session, `${nameOf(session)}：${preview(message.content)}`)
  }

  /** Records something that the user did, of which `message` tells in the user's chat. */
  function report(session: Session, message: Message, card: { businessID: string }, text: string) {
    store(session, { dir: 'USER-TO-KF', message, content: cardContent(card, text), isKfRead: false })
    notify(session, text)
  }

  function send(session: Session, content: MessageContent, uid?: string): Entry {
    const known = uid && session.entries.find(entry => entry.uid === uid)
    return known || store(session, { dir: 'KF-TO-USER', message: toUser(session, content), uid, isKfRead: true })
  }

  chat.listen(message => {
    const session = openWith(gamerIdOf(message.from), gamerIdOf(message.to))
    if (session) receive(session, message)
  })
  // A receipt from the notice account makes the butler's app ask what was read or withdrawn.
  chat.listenToChanges(message => {
    const butler = byMessage.get(message)?.butler
    if (!butler || (!message.isRevoked && message.from !== chatUser(butler.proxyId))) return
    const receipt = { ...chat.views.receipt(message), conversationID: `C2C${HELP}` }
    chat.events.sendTransient(chatUser(butler.kfId), { onMessageReadReceiptReceived: [receipt] })
  })

  const mustFind = (sessionId: string, isOwn: (session: Session) => boolean) =>
    mustExist(where(one => one.sessionId === sessionId && isOwn(one))[0], '会话不存在')

  return {
    butlers,
    /** By id, oldest first. */
    sessions,
    where,
    /** A session of this user; refuses any other. */
    ofUser: (gamerId: string, sessionId: string) => mustFind(sessionId, one => one.gamerId === gamerId),
    /** A session of this butler; refuses any other. */
    ofButler: (kfId: string, sessionId: string) => mustFind(sessionId, one => one.butler.kfId === kfId),
    isBusy: (butler: Butler) => where(one => one.isOpen && one.butler === butler).length >= butler.capacity,
    receive,
    send,

    /** Opens a session, in which the butler greets the user. The two have one chat, so an open session is reused. */
    start(gamerId: string, butler: Butler, gameId: string): Session {
      const open = openWith(gamerId, butler.proxyId)
      if (open) return open
      const sessionId = `kf${FIRST_NUMBER + sessions.size}`
      const session: Session = { sessionId, gamerId, gameId, butler, startedAt: clock.now(), isOpen: true, entries: [] }
      sessions.set(sessionId, session)
      send(session, { type: 'TIMTextElem', payload: { text: `你好，我是你的游戏${butler.name}，有什么可以帮你？` } })
      notify(session, `${nameOf(session)}发起了咨询`)
      return session
    },

    stop(session: Session) {
      if (!session.isOpen) return
      session.isOpen = false
      const card = { businessID: 'system_center_tips_msg', content: '本次服务已结束' }
      report(session, toUser(session, cardContent(card, card.content)), card, `${nameOf(session)}结束了本次服务`)
    },

    readAll(session: Session) {
      const { butler } = session
      for (const entry of unreadIn(session)) {
        entry.isKfRead = true
        chat.markRead(entry.message, chatUser(butler.proxyId))
      }
      const unread = where(one => one.butler === butler).flatMap(unreadIn).length
      const notices = noticeRoom(butler).memberships.get(chatUser(butler.kfId))!
      notices.unreadCount = Math.min(notices.unreadCount, unread)
      chat.events.changed(chatUser(butler.kfId), `conversation:C2C${HELP}`, 'unread')
    },

    inviteRating(session: Session) {
      const entry = send(session, cardContent(ratingCard(session), '[邀请评价]'))
      // The user's copy turns into the result; the session keeps the invitation.
      entry.content = cardContent({ businessID: 'kf_invite_rating' }, '[邀请评价]')
      invitations.set(session, [...(invitations.get(session) ?? []), entry.message.ID])
    },

    /** The invitations in the user's chat turn into the result; without one, the result is a new message. */
    rate(session: Session, rating: KfRatingResult) {
      session.rating = { ...rating, at: clock.now() }
      const card = ratingCard(session)
      const invited = invitations.get(session) ?? []
      for (const messageID of invited) chat.changeCard(messageID, card)
      const message = chat.messages.get(invited.at(-1) ?? '') ?? toUser(session, cardContent(card, '[服务评价]'))
      report(session, message, card, `${nameOf(session)}评价了本次服务`)
    },

    /** Tells both sides of a tip that was paid. `amount` is in coins, as it is to be read. */
    announceTip(session: Session, amount: string) {
      const card = { businessID: 'kf_reward' }
      const what = `打赏了${session.butler.name} ${amount} V币`
      report(session, toUser(session, cardContent(card, `你${what}`)), card, nameOf(session) + what)
    },

    /** The agent behind a customer-service partner; empty for any other partner. */
    chatInfo(gamerId: string, proxyId: string): Pick<ImSessionGamerInfo, 'accountType' | 'kfSessionId' | 'kfInfo'> {
      const butler = butlers.find(one => one.proxyId === proxyId)
      if (!butler) return {}
      const kfInfo = { kfAvatar: butler.avatar, kfNickname: butler.name, applauseRate: butler.applauseRate }
      const open = openWith(gamerId, proxyId)
      return { accountType: 'kfproxy_for_user', ...(open && { kfSessionId: open.sessionId, kfInfo }) }
    },
  }
}
export type Kf = ReturnType<typeof createSessions>
