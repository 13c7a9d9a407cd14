import { computed, reactive, ref, watch } from 'vue'
import type { GamerListQuery } from '@/api/ranking'
import { useBusEvent } from '@/composables/useBusEvent'
import { restAt } from '@/utils/ui/doubleTap'
import { cachedGamers } from './cachedLists'
import { gamerTabs } from './filterOptions'

declare module '@/utils/bus' {
  interface BusEvents {
    /** Narrows the discovery list by a keyword. */
    searchGamer: (keyword: string) => void
  }
}

/** The discovery list's query and rows. They outlive the list, which is gone while the leaderboards show. */
export function useGamerSearch() {
  const gamers = ref(cachedGamers.read())
  const currentGamerIndex = ref(0)
  const keyword = ref('')
  /** The sheet's choices, which count once they are confirmed. */
  const sex = ref('')
  const starSigns = ref<string[]>([])
  const filterParams = ref<Pick<GamerListQuery, 'sexs' | 'starSigns'>>({})

  const getGamersParams = computed(() => ({
    orderBy: gamerTabs[currentGamerIndex.value]!.orderBy,
    keyword: keyword.value,
    ...filterParams.value,
  }))
  const tags2Array = computed(() => [
    ...(filterParams.value.sexs ?? []).map(value => ({
      key: 'sexs' as const,
      value,
      name: value === 'M' ? '男' : '女',
    })),
    ...(filterParams.value.starSigns ?? []).map(value => ({ key: 'starSigns' as const, value, name: value })),
  ])

  useBusEvent('searchGamer', text => (keyword.value = text))
  watch(getGamersParams, () => (gamers.value = []))

  return reactive({
    gamers,
    currentGamerIndex,
    keyword,
    sex,
    starSigns,
    getGamersParams,
    tags2Array,

    confirm() {
      filterParams.value = { sexs: sex.value ? [sex.value] : [], starSigns: starSigns.value }
    },
    reset() {
      filterParams.value = {}
      sex.value = ''
      starSigns.value = []
    },
    removeTag({ key, value }: { key: 'sexs' | 'starSigns'; value: string }) {
      restAt() // the next tag moves up
      const without = (values: string[] = []) => values.filter(one => one !== value)
      filterParams.value = { ...filterParams.value, [key]: without(filterParams.value[key]) }
      if (key === 'sexs') sex.value = ''
      else starSigns.value = without(starSigns.value)
    },
    /** Only the list that the page opens with is cached. */
    remember() {
      const isDefault = getGamersParams.value.orderBy === 'zh' && !keyword.value && !tags2Array.value.length
      if (isDefault) cachedGamers.write(gamers.value)
    },
  })
}

export type GamerSearch = ReturnType<typeof useGamerSearch>
