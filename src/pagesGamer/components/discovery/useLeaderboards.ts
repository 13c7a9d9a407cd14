import { computed, reactive, ref } from 'vue'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'
import { cachedBoards } from './cachedLists'

/** The leaderboards: the cached ones at once, and fresh ones whenever the page is shown. */
export function useLeaderboards(isShown: () => boolean) {
  const rankingLists = ref(cachedBoards.read())
  const currentRankIndex = ref(0)
  const resource = useResource(() => http.get('/ranking/getRankingLists'), {
    enabled: isShown,
    onLoaded(lists = []) {
      rankingLists.value = lists
      cachedBoards.write(lists)
      if (currentRankIndex.value >= lists.length) currentRankIndex.value = 0
    },
  })
  const currentRankList = computed(() => rankingLists.value[currentRankIndex.value]?.gamerList ?? [])

  return reactive({
    resource,
    currentRankIndex,
    rankTabs: computed(() => (resource.data ?? []).map(({ name }) => name.replace('排行榜', ''))),
    topPlayer: computed(() => currentRankList.value.slice(0, 3)),
    remaining: computed(() => currentRankList.value.slice(3)),
  })
}

export type Leaderboards = ReturnType<typeof useLeaderboards>
