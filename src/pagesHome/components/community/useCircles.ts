import { ref } from 'vue'
import type { CircleItem } from '@/api/circle'
import type { PostPageQuery } from '@/api/post'
import { isLogin } from '@/mixins/basics'
import { http } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'

/** The user's circles, and the posts of those that are chosen. */
export function useCircles() {
  const circles = ref<CircleItem[]>([])
  /** "all", the id of a game, or nothing as long as no circle is known. */
  const commuCurrent = ref('')

  const fetchCircles = latest(async () =>
    isLogin.value ? http.post('/circle/pageQueryMyCircleSimple', undefined, { showToast: false }) : { data: [] },
  )
  const fetchPosts = latest((pageNum: number, pageSize: number) =>
    http.post(
      '/post/pageQueryPosts',
      {
        pageNum,
        pageSize,
        gameId: commuCurrent.value === 'all' ? '' : commuCurrent.value,
        scene: 'homeCircleV2',
        isHaveMedia: true,
      } satisfies PostPageQuery,
      { showToast: false },
    ),
  )

  let hasFailed = false

  /** The choice stays as long as its circle is there. */
  async function apiQuery() {
    // The old circles may be gone, so they can't be chosen meanwhile.
    const before = commuCurrent.value ? circles.value : []
    circles.value = []
    hasFailed = false
    try {
      circles.value = (await fetchCircles()).data ?? []
    } catch (error) {
      circles.value = before
      hasFailed = true
      throw error
    }
    const choices = circles.value.map(({ gameId }) => gameId)
    if (choices.length > 1) choices.unshift('all')
    if (!choices.includes(commuCurrent.value)) commuCurrent.value = choices[0] ?? ''
  }

  async function apiPagedQueryPosts(pageNum: number, pageSize: number) {
    if (!commuCurrent.value || (hasFailed && pageNum === 1)) await apiQuery()
    return commuCurrent.value ? fetchPosts(pageNum, pageSize) : { data: [] }
  }

  return { circles, commuCurrent, apiQuery, apiPagedQueryPosts }
}
