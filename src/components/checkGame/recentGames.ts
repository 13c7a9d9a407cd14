import type { GameInfo } from '@/api/game'
import { sameId } from '@/utils/sameId'
import { cache } from '@/utils/storage/cache'

const RECENT = 'visitedLibGames'
const MAX_RECENT = 10

/** The games picked last, newest first: the server's when it knows some, else the phone's, else those on the screen. */
export function recentGames(fromServer: GameInfo[] | undefined, shown: GameInfo[]): GameInfo[] {
  if (!fromServer?.length) return cache.get<GameInfo[]>(RECENT) ?? shown
  cache.set(RECENT, fromServer)
  return fromServer
}

/** Puts a pick first and remembers the list. */
export function addRecentGame(game: GameInfo, shown: GameInfo[]): GameInfo[] {
  const list = [game, ...shown.filter(({ gameId }) => !sameId(gameId, game.gameId))].slice(0, MAX_RECENT)
  cache.set(RECENT, list)
  return list
}
