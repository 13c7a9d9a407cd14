import { computed, ref } from 'vue'
import type { QuestFilterLists } from '@/api/quest'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'

/** What is chosen in the filter sheet. An empty id is "全部". */
export type QuestMarks = Record<'categoryId' | 'rewardType' | 'gameId', string>

export interface FilterSection {
  field: keyof QuestMarks
  name: string
  options: { id: string; name: string }[]
  failed?: boolean
  retry?: () => void
}

export const noMarks: QuestMarks = { categoryId: '', rewardType: '', gameId: '' }
export const ALL = { id: '', name: '全部' }

/** What the sheet offers, and what is chosen in it. `isMy`: for the user's own quests. */
export function useQuestFilter(isMy: boolean, chosen: Partial<QuestMarks> = {}) {
  const lists = useResource(() => http.post('/gamerQuest/getQuestCategoryAndRewardList', { isMy }), {
    // A link may name a choice that the sheet doesn't offer. Nobody could take it back there.
    onLoaded() {
      for (const { field, options } of sections.value)
        if (!options.some(({ id }) => id === marks.value[field])) marks.value[field] = ALL.id
    },
  })
  const marks = ref({ ...noMarks, ...chosen })
  const showScreen = ref(false)

  function section(field: keyof QuestMarks, name: string, read: (lists: QuestFilterLists) => FilterSection['options']) {
    const failed = lists.state === 'failed'
    return { field, name, options: [ALL, ...read(lists.data ?? {})], failed, retry: lists.reload }
  }
  const sections = computed((): FilterSection[] => [
    section('categoryId', '类型', ({ questCategoryList = [] }) =>
      questCategoryList.map(({ categoryId, name }) => ({ id: categoryId, name })),
    ),
    isMy
      ? section('gameId', '游戏', ({ gameList = [] }) => gameList.map(({ gameId, name }) => ({ id: gameId, name })))
      : section('rewardType', '奖励', ({ rewardTypeList = [] }) =>
          rewardTypeList.map(({ code, name }) => ({ id: code, name })),
        ),
  ])
  return { lists, marks, sections, showScreen }
}
