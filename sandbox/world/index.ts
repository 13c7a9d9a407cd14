import type { GameInfo } from '../../src/api/game'
import { games } from './games'
import { people, type Gamer } from './people'

export type { Gamer }

export interface WorldOptions {
  /** How many posts the world holds. */
  posts?: number
}

/** Everything the services know, in memory. The same at every start; times are relative to now. */
export interface World {
  gamers: Map<string, Gamer>
  games: Map<string, GameInfo & { letter: string }>
}

export function createWorld(_options: WorldOptions = {}): World {
  return {
    gamers: new Map(people.map(gamer => [gamer.gamerId, { ...gamer }])),
    games: new Map(games.map(game => [game.gameId, { ...game }])),
  }
}
