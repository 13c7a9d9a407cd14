/*
 * Registers the library, main game and switch lists on the API, each taken from world.games when
 * asked for.
 */
import type { GameInfo, SwitchGameList } from '../../src/api/game'
import type { Family } from '../app'
import { ok } from '../reply'

const MAIN = 4

export const games: Family = (api, { world }) => {
  const all = () => [...world.games.values()]
  // A game without a hotScore counts as 0, and equal scores keep the catalogue order.
  const hottest = () => all().sort((a, b) => (b.hotScore ?? 0) - (a.hotScore ?? 0))

  api.get('/game/getAllLibraryGames', c => {
    // Letters come from the games themselves, so no group is empty.
    const letters = [...new Set(all().map(({ letter }) => letter))].sort()
    const list: SwitchGameList = {
      visitedLibGames: (c.get('me')?.visitedGameIds ?? []).map(id => world.games.get(id) as GameInfo),
      recommendLibGames: hottest().slice(0, 8),
      groupedLibGames: letters.map(letter => ({ letter, libraryGames: all().filter(game => game.letter === letter) })),
    }
    return c.json(ok(list))
  })
  api.get('/game/listQueryMainGame', c => c.json(ok(hottest().slice(0, MAIN))))
  api.get('/game/listGameForSwitchGame', c => c.json(ok(all())))
}
