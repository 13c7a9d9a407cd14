import type { BarragePush, LoginNotifyPush, StdsrvSessionPush, UnreadNotifyPush } from '../src/api/push'

/** A message of the system to a gamer's app. */
export type Notice = BarragePush | LoginNotifyPush | StdsrvSessionPush | UnreadNotifyPush
type Listener = (gamerId: string, notice: Notice) => void

type Counter = 'visitorNumber' | 'newFansNumber' | 'replyCommentNumber' | 'thumbsUpMeNumber'

/** What the server tells gamers of its own accord. The chat listens here and delivers it. */
export function createNotices() {
  const listeners = new Set<Listener>()
  const unread = new Map<string, Record<Counter, number>>()

  const unreadOf = (gamerId: string) =>
    unread.get(gamerId) ?? { visitorNumber: 0, newFansNumber: 0, replyCommentNumber: 0, thumbsUpMeNumber: 0 }
  const send = (gamerId: string, notice: Notice) => {
    for (const listener of listeners) listener(gamerId, notice)
  }

  return {
    send,
    listen(listener: Listener) {
      listeners.add(listener)
      return () => {
        listeners.delete(listener)
      }
    },
    unreadOf,
    /** Something new for this gamer: a fan, a reply, a like. */
    count(gamerId: string, counter: Counter) {
      const counts = unreadOf(gamerId)
      const now = { ...counts, [counter]: counts[counter] + 1 }
      unread.set(gamerId, now)
      send(gamerId, { businessID: 'notify_unread_msgv2', myUnReadMsgNotify: now })
    },
  }
}
