import { storage } from '@shell/storage'
import type { GameInfo, SwitchGameList } from '@/api/game'
import { http } from '@/utils/network/http'
import { sameId } from '@/utils/sameId'
import { isFromOtherLogin, isOffline } from '../network/readError'

const SWITCH_LIST = 'data_cache:game:switch_game_list'
const RECOMMEND_LIST = 'data_cache:game:recommend_list'

/** Game lists, stale-while-revalidate: first the cached list, then the server's. */
export const gameListCache = {
  /** Never rejects; resolves to whether the request succeeded. */
  async syncSwitchGameList(onList: (list: SwitchGameList) => void, onOffline?: () => void): Promise<boolean> {
    onList(
      storage.get<SwitchGameList>(SWITCH_LIST) ?? { visitedLibGames: [], recommendLibGames: [], groupedLibGames: [] },
    )
    try {
      const { data } = await http.get('/game/getAllLibraryGames')
      if (!data) return false
      // One user's history must not be shown to the next.
      storage.set(SWITCH_LIST, { ...data, visitedLibGames: [] })
      onList(data)
      return true
    } catch (error) {
      if (isFromOtherLogin(error)) return gameListCache.syncSwitchGameList(onList, onOffline)
      if (isOffline(error)) onOffline?.()
      return false
    }
  },
  /** One game of the library. */
  syncGame: (gameId: string, onGame: (game: GameInfo) => void) =>
    gameListCache.syncSwitchGameList(({ groupedLibGames }) => {
      const games = groupedLibGames.flatMap(({ libraryGames }) => libraryGames)
      const found = games.find(game => sameId(game.gameId, gameId))
      if (found) onGame(found)
    }),
  saveRecommendGameList: (list: GameInfo[]) => storage.set(RECOMMEND_LIST, list),
  syncRecommendGameList: (onList: (list: GameInfo[]) => void) => onList(storage.get<GameInfo[]>(RECOMMEND_LIST) ?? []),
}
