import { promiseTimeout } from '@vueuse/core'
import { computed, reactive, ref, type Ref } from 'vue'
import type { GameColumn, HomeModule } from '@/api/gameHome'
import type { PostRecord } from '@/api/post'
import { useBusEvent } from '@/composables/useBusEvent'
import { usePostPagedHelper } from '@/composables/usePostPagedHelper'
import { http } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'
import { processError } from '@/utils/network/processError'

const TOP_WAIT = 3000

/** The blocks that are switched on in the home column. Undefined for a game without columns. */
export function modulesOf(columns: GameColumn[] = []) {
  if (!columns.length) return undefined
  const children = columns.find(({ code }) => code === 'home')?.children ?? []
  return new Set(children.map(({ code }) => code.split('.')[1]))
}

/** The lists of the home column. Each has its own request, and keeps its rows when that fails. */
export function useHomeBlocks(gameId: () => string | undefined, isOff: (module: HomeModule) => boolean) {
  function useBlock<Row>(module: HomeModule, fetch: (gameId: string) => Promise<{ data?: Row[] }>) {
    const rows: Ref<Row[]> = ref([])
    const hasFailed = ref(false)
    const request = latest(fetch)

    async function load() {
      const id = gameId()
      hasFailed.value = false
      if (!id || isOff(module)) return
      try {
        rows.value = (await request(id)).data ?? rows.value
      } catch (error) {
        hasFailed.value = true
        processError(error)
      }
    }
    function clear() {
      request.drop()
      rows.value = []
    }
    return { rows, hasFailed, load, clear }
  }

  const postsOf = (dataType: PostRecord['dataType'], pageSize: number) => (gameId: string) =>
    http.post('/post/pageQueryPosts', { gameId, pageNum: 1, pageSize, dataType })

  const banners = useBlock('banner', gameId => http.post('/banner/getBanners', { gameId, type: '游戏Banner' }))
  const news = useBlock('information', gameId => http.get('/daynews/getLatestThreeDaynews/:gameId', { gameId }))
  const strategies = useBlock('strategy', postsOf('game_strategy', 3))
  const posts = useBlock('post', postsOf('post', 5))
  const reviews = useBlock('gameComment', postsOf('game_comment', 5))
  const all = [banners, news, strategies, posts, reviews]

  /** What stands below the banners and the news waits for them, or they would push it off the screen. */
  const isTopAwaited = ref(true)
  const loadTop = latest(() => Promise.race([Promise.all([banners.load(), news.load()]), promiseTimeout(TOP_WAIT)]))

  usePostPagedHelper(posts.rows)
  // A review is a post too.
  useBusEvent('update_post_delete', reviews.load)

  return reactive({
    bannerList: banners.rows,
    dayNewsLsit: news.rows,
    strategyList: strategies.rows,
    postList: posts.rows,
    commentList: reviews.rows,
    hasFailed: computed(() => all.some(block => block.hasFailed.value)),
    isTopAwaited,
    load() {
      void loadTop().then(() => (isTopAwaited.value = false))
      for (const block of [strategies, posts, reviews]) void block.load()
    },
    clear() {
      loadTop.drop()
      isTopAwaited.value = true
      for (const block of all) block.clear()
    },
  })
}
