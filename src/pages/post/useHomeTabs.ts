import { computed, ref } from 'vue'
import type { GameInfo } from '@/api/game'
import { useListHead } from '@/components/pagedList/useListHead'
import { http } from '@/utils/network/http'

export interface HomeTab {
  title: string
  name: string
}

const fixed: HomeTab[] = [
  { title: '推荐', name: 'hot' },
  { title: '资讯', name: 'information' },
  { title: '圈子', name: 'community' },
  { title: '问答', name: 'QA' },
  { title: '榜单', name: 'ranking' },
]

/** By id, because a game may have the same name as another tab. */
export const tabOfGame = ({ gameId }: GameInfo) => `game-${gameId}`

/** The tabs of the home page: its own, and one for each main game. */
export function useHomeTabs() {
  const active = ref('hot')
  const { head } = useListHead(() => http.get('/game/listQueryMainGame'), [])
  const mainGameList = computed(() => head.value ?? [])
  const tabs = computed(() => [
    ...fixed,
    ...mainGameList.value.map(game => ({ title: game.name, name: tabOfGame(game) })),
  ])

  return { active, tabs, mainGameList }
}
