import { ref } from 'vue'
import type { CircleItem } from '@/api/circle'
import type { PostPageQuery, PostRecord } from '@/api/post'
import { isLogin } from '@/mixins/basics'
import { http } from '@/utils/http'
import { latest } from '@/utils/latest'

/** The user's circles, and the posts of those that are chosen. */
export function useCircles() {
  const circles = ref<CircleItem[]>([])
  /** "all", the id of a game, or nothing as long as no circle is known. */
  const commuCurrent = ref('')

  const askCircles = latest(() => http.post<CircleItem[]>('/circle/pageQueryMyCircleSimple', undefined, { showToast: false }))
  const askPosts = latest((pageNum: number, pageSize: number) => http.post<PostRecord[]>('/post/pageQueryPosts', {
    pageNum, pageSize, gameId: commuCurrent.value === 'all' ? '' : commuCurrent.value, scene: 'homeCircleV2', isHaveMedia: true,
  } satisfies PostPageQuery, { showToast: false }))

  /** False: what was chosen is no longer there, and something else is. */
  async function apiQuery() {
    const { data } = isLogin.value ? await askCircles() : {}
    circles.value = data ?? []
    const choices = circles.value.map(({ gameId }) => gameId)
    if (choices.length > 1) choices.unshift('all')
    if (choices.includes(commuCurrent.value)) return true
    commuCurrent.value = choices[0] ?? ''
    return false
  }

  let newest = 0
  async function apiPagedQueryPosts(pageNum: number, pageSize: number) {
    const mine = ++newest
    if (!commuCurrent.value) await apiQuery()
    // While the circles were on their way, one of the old strip may have been chosen, and asked for.
    return commuCurrent.value && mine === newest ? askPosts(pageNum, pageSize) : { data: [] }
  }

  return { circles, commuCurrent, apiQuery, apiPagedQueryPosts }
}
