import { createHash, randomUUID } from 'node:crypto'
import { DAY, MINUTE } from './clock'
import type { Gamer, World } from './world'

interface Session {
  gamerId: string
  /** Shared by the tokens that follow one another in the same login. */
  login: string
  containerType: string
  renewAt: number
  ends: number
  /** The token that replaces this one, and the one that this replaces. */
  next?: string
  previous?: string
}

/** Names a login to the gamer's other devices, which must not get its token. */
export const digestOf = (token: string) => createHash('sha256').update(token).digest('hex')

/** Login sessions by token. A gamer has one per container type. */
export function createSessions(world: World) {
  const { clock, notices, chat } = world
  const sessions = new Map<string, Session>()
  const valid = (token: string) => {
    const session = sessions.get(token)
    return session && session.ends > clock.now() ? session : undefined
  }
  function add(session: Pick<Session, 'gamerId' | 'containerType' | 'login'>, previous?: string) {
    const token = randomUUID()
    const { gamerId, containerType, login } = session
    const [renewAt, ends] = [clock.now() + DAY, clock.now() + 30 * DAY]
    sessions.set(token, { gamerId, containerType, login, renewAt, ends, previous })
    // A login runs out with the last of its tokens.
    clock.at(ends, () => {
      if (![...sessions.values()].some(other => other.login === login && other.ends > ends)) chat.signOut(login)
    })
    return token
  }
  /** Ends these logins, and the chats that were opened with them. */
  function end(isOver: (session: Session, token: string) => boolean) {
    for (const [token, session] of sessions) {
      if (!isOver(session, token)) continue
      sessions.delete(token)
      chat.signOut(session.login)
    }
  }
  return {
    /** By token. */
    all: sessions,
    /** Logs in, and notifies and logs out the gamer's other device. */
    open(gamer: Gamer, containerType = 'APP'): string {
      const token = add({ gamerId: gamer.gamerId, containerType, login: randomUUID() })
      notices.send(gamer.gamerId, { businessID: 'loginNofity', token: digestOf(token), containerType })
      end((session, other) => {
        return other !== token && session.gamerId === gamer.gamerId && session.containerType === containerType
      })
      return token
    },
    close(token: string) {
      const login = sessions.get(token)?.login
      end(session => session.login === login)
    },
    closeAll(gamerId: string) {
      end(session => session.gamerId === gamerId)
    },
    /** The login that a valid token belongs to. */
    loginOf: (token: string) => valid(token)!.login,
    isLoggedIn: (gamerId: string) =>
      [...sessions].some(([token, session]) => session.gamerId === gamerId && valid(token)),
    gamerOf: (token: string): Gamer | undefined => world.gamers.get(valid(token)?.gamerId ?? ''),
    /**
     * A fresh token once this one is a day old. The reply that brings it may be lost, so the old one ends only a minute
     * after the fresh one is first used; the minute is for pending requests.
     */
    renewed(token: string): string | undefined {
      const session = valid(token)
      if (!session) return undefined
      const old = sessions.get(session.previous ?? '')
      if (old) old.ends = Math.min(old.ends, clock.now() + MINUTE)
      if (session.renewAt > clock.now()) return undefined
      return (session.next ??= add(session, token))
    },
  }
}
