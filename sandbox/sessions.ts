import { randomUUID } from 'node:crypto'
import { DAY, MINUTE } from './clock'
import type { Gamer, World } from './world'

interface Session {
  gamerId: string
  containerType: string
  renewAt: number
  ends: number
  /** The token that took this one's place. */
  next?: string
}

/** Who is logged in with which token. One gamer is logged in once with each kind of container. */
export function createSessions(world: World) {
  const { clock, notices } = world
  const sessions = new Map<string, Session>()
  const valid = (token: string) => {
    const session = sessions.get(token)
    return session && session.ends > clock.now() ? session : undefined
  }
  function add(gamerId: string, containerType: string) {
    const token = randomUUID()
    sessions.set(token, { gamerId, containerType, renewAt: clock.now() + DAY, ends: clock.now() + 30 * DAY })
    return token
  }
  return {
    /** Logs in; the same gamer's app elsewhere is told and logged out. */
    open(gamer: Gamer, containerType = 'APP'): string {
      for (const [token, session] of sessions) {
        if (session.gamerId === gamer.gamerId && session.containerType === containerType) sessions.delete(token)
      }
      const token = add(gamer.gamerId, containerType)
      notices.send(gamer.gamerId, { businessID: 'loginNofity', token, containerType })
      return token
    },
    close(token: string) {
      sessions.delete(token)
    },
    closeAll(gamerId: string) {
      for (const [token, session] of sessions) if (session.gamerId === gamerId) sessions.delete(token)
    },
    isLoggedIn: (gamerId: string) =>
      [...sessions].some(([token, session]) => session.gamerId === gamerId && valid(token)),
    gamerOf: (token: string): Gamer | undefined => world.gamers.get(valid(token)?.gamerId ?? ''),
    /** The fresh token for one that is a day old, else nothing. Calls under way may use the old one a little longer. */
    renewed(token: string): string | undefined {
      const session = valid(token)
      if (!session || session.renewAt > clock.now()) return undefined
      session.next ??= add(session.gamerId, session.containerType)
      session.ends = Math.min(session.ends, clock.now() + MINUTE)
      return session.next
    },
  }
}
