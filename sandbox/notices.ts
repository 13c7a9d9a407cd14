import type { BarragePush, LoginNotifyPush, StdsrvSessionPush, UnreadNotifyPush } from '../src/api/push'

/** A system message for a gamer's app. */
export type Notice = BarragePush | LoginNotifyPush | StdsrvSessionPush | UnreadNotifyPush
type Listener = (gamerId: string, notice: Notice) => void

export type Counter = 'visitorNumber' | 'newFansNumber' | 'replyCommentNumber' | 'thumbsUpMeNumber'

/** Server-initiated notifications. The chat subscribes and delivers them. */
export function createNotices() {
  const listeners = new Set<Listener>()
  const unread = new Map<string, Record<Counter, number>>()

  const unreadOf = (gamerId: string) =>
    unread.get(gamerId) ?? { visitorNumber: 0, newFansNumber: 0, replyCommentNumber: 0, thumbsUpMeNumber: 0 }
  const send = (gamerId: string, notice: Notice) => {
    for (const listener of listeners) listener(gamerId, notice)
  }
  function setCount(gamerId: string, counter: Counter, count: number) {
    const counts = { ...unreadOf(gamerId), [counter]: count }
    unread.set(gamerId, counts)
    send(gamerId, { businessID: 'notify_unread_msgv2', myUnReadMsgNotify: counts })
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
    /** Changes an unread counter and pushes the new counts. */
    count: (gamerId: string, counter: Counter, by = 1) => setCount(gamerId, counter, unreadOf(gamerId)[counter] + by),
    /** The gamer has seen the list behind a counter. */
    read(gamerId: string, counter: Counter) {
      if (unreadOf(gamerId)[counter]) setCount(gamerId, counter, 0)
    },
  }
}
