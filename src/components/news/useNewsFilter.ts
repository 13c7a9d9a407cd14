import { computed, reactive, ref, shallowRef } from 'vue'
import type { DaynewsCategory, DaynewsFilter } from '@/api/daynews'
import type { GameInfo } from '@/api/game'
import { mCosImg } from '@/mixins/basics'
import { http } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'
import { processError } from '@/utils/network/processError'
import { sameId } from '@/utils/sameId'

export const ALL_GAMES: GameInfo = { gameId: '-1', name: '全部', logo: mCosImg('default_game.png', true) }

/** The game and the category that a news list is narrowed to. */
export function useNewsFilter(games: () => GameInfo[]) {
  const gameId = ref<string | null>(null)
  /** Undefined while they load. */
  const categories = shallowRef<DaynewsCategory[]>()
  /** What to list, a new object for each choice. Undefined while the categories load, as the first one gets chosen. */
  const chosen = shallowRef<DaynewsFilter>()
  const fetchCategories = latest((id: string) => http.get('/daynews/getDaynewsCategorys/:gameId', { gameId: id }))

  /** An unknown game narrows the list without a tab of its own. */
  const tab = computed(() => (games().find(game => sameId(game.gameId, gameId.value)) ?? ALL_GAMES).gameId)

  function chooseCategory(daynewsCategoryId: string | null) {
    chosen.value = { gameId: gameId.value === ALL_GAMES.gameId ? '' : gameId.value, daynewsCategoryId }
  }
  async function chooseGame(id: string | null) {
    fetchCategories.drop()
    gameId.value = id
    chosen.value = undefined
    categories.value = undefined
    if (tab.value !== ALL_GAMES.gameId)
      try {
        categories.value = (await fetchCategories(tab.value)).data
      } catch (error) {
        processError(error)
      }
    categories.value ??= []
    chooseCategory(categories.value[0]?.daynewsCategoryId ?? null)
  }

  return reactive({ tab, categories, chosen, chooseGame, chooseCategory })
}

export type NewsFilterState = ReturnType<typeof useNewsFilter>
