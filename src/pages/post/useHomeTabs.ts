import { computed, ref } from 'vue'
import type { GameInfo } from '@/api/game'
import { useListHead } from '@/components/pagedList/useListHead'
import { http } from '@/utils/network/http'

interface HomeTab {
  value: string
  label: string
}

const fixed: HomeTab[] = [
  { value: 'hot', label: '推荐' },
  { value: 'information', label: '资讯' },
  { value: 'community', label: '圈子' },
  { value: 'QA', label: '问答' },
  { value: 'ranking', label: '榜单' },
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
    ...mainGameList.value.map(game => ({ value: tabOfGame(game), label: game.name })),
  ])

  return { active, tabs, mainGameList }
}
