import type { ApiResult } from '@/api/common'
import { useListHead } from '@/components/pagedList/useListHead'
import { http } from '@/utils/network/http'
import { postsStand } from './postsStand'

/** Asked for at once, but shown after the posts. */
export const useBlock = <Row>(ask: () => Promise<ApiResult<Row[]>>) =>
  useListHead(async () => {
    const answer = await ask()
    await postsStand
    return answer
  }, [])

/** What stands above the recommended posts. A block is undefined until its first answer. */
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
