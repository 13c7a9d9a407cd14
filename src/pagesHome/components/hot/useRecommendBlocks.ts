import type { ApiResult } from '@/api/common'
import { useListHead } from '@/components/pagedList/useListHead'
import { http } from '@/utils/network/http'
import { whenIdle } from '@/utils/platform/whenIdle'
import { firstPostsRendered } from './firstPostsRendered'

const BLOCK_WAIT = 100

/** Requested at once, but shown after the posts. */
export const useBlock = <Row>(request: () => Promise<ApiResult<Row[]>>) =>
  useListHead(async () => {
    const response = await request()
    await firstPostsRendered
    await new Promise<void>(done => whenIdle(done, BLOCK_WAIT)) // one by one, so that taps get through
    return response
  }, [])

/** The blocks above the recommended posts. Each is undefined until its first response. */
export function useRecommendBlocks() {
  const banners = useBlock(() => http.post('/banner/getBanners', { type: '推荐页Banner' }))
  const links = useBlock(() => http.get('/quickLink/getQuickLinks'))
  const topics = useBlock(() => http.get('/topic/listQueryRecommendTopicForHome'))
  const blocks = [banners, links, topics]

  let running: Promise<unknown> | undefined
  return {
    recommendBanner: banners.head,
    recommendNav: links.head,
    topicList: topics.head,
    getRecommendApi() {
      running ??= Promise.all(blocks.map(({ load }) => load())).finally(() => {
        running = undefined
      })
    },
  }
}
