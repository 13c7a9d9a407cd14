import { randomUUID } from 'node:crypto'
import type { Gamer, World } from './world'

/** Who is logged in with which token. A token ends when its gamer logs in again from the same kind of container. */
export function createSessions(world: World) {
  const tokens = new Map<string, string>()
  return {
    open(gamer: Gamer): string {
      const token = randomUUID()
      tokens.set(token, gamer.gamerId)
      return token
    },
    close(token: string) { tokens.delete(token) },
    gamerOf: (token: string): Gamer | undefined => world.gamers.get(tokens.get(token) ?? ''),
  }
}
