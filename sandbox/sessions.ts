import { randomUUID } from 'node:crypto'
import { DAY, MINUTE } from './clock'
import type { Gamer, World } from './world'

interface Session {
  gamerId: string
  containerType: string
  renewAt: number
  ends: number
  /** The token that replaced this one. */
  next?: string
}

/** Login sessions by token. A gamer has one per container type. */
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
    /** Logs in, and notifies and logs out the gamer's other device. */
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
    /** A fresh token once this one is a day old. The old one stays valid for a minute, for pending requests. */
    renewed(token: string): string | undefined {
      const session = valid(token)
      if (!session || session.renewAt > clock.now()) return undefined
      session.next ??= add(session.gamerId, session.containerType)
      session.ends = Math.min(session.ends, clock.now() + MINUTE)
      return session.next
    },
  }
}
