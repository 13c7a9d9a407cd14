/*
 * Serves the game lists, all public and all derived from world.games on each request. The library
 * groups games by letter and adds the hottest and, for a logged-in gamer, the visited ones.
 */
import type { GameApi } from '../../src/api/game'
import { serve } from '../routes'
import { toGameInfo } from './gameHome/rows'

const MAIN = 4

export default serve<GameApi>(({ world }) => {
  // A new array each time, so that the sort in hottest, which works in place, cannot disturb
  // another list.
  const all = () => [...world.games.values()]
  const hottest = () => all().sort((a, b) => (b.hotScore ?? 0) - (a.hotScore ?? 0))

  return {
    'GET /game/getAllLibraryGames': {
      // A visited id with no game becomes an empty list, which flatMap drops.
      public: ({ me }) => {
        const letters = [...new Set(all().map(({ letter }) => letter))].sort()
        return {
          visitedLibGames: (me?.visitedGameIds ?? []).flatMap(id => world.games.get(id) ?? []),
          recommendLibGames: hottest().slice(0, 8),
          groupedLibGames: letters.map(letter => ({
            letter,
            libraryGames: all()
              .filter(game => game.letter === letter)
              .map(game => toGameInfo(world, game)),
          })),
        }
      },
    },
    'GET /game/getGames': { public: hottest },
    'GET /game/listQueryMainGame': { public: () => hottest().slice(0, MAIN) },
    'GET /game/listGameForSwitchGame': { public: all },
  }
})
