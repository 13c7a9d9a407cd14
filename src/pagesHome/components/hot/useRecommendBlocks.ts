import { ref, type Ref } from 'vue'
import type { BannerRecord, QuickLink } from '@/api/banner'
import type { ApiResult } from '@/api/common'
import type { TopicRecord } from '@/api/topic'
import { http } from '@/utils/http'
import { processError } from '@/utils/processError'
import { postsStand } from './recommendPosts'

/** What stands above the recommended posts. A block is undefined until its first answer. */
export function useRecommendBlocks() {
  const recommendBanner = ref<BannerRecord[]>()
  const recommendNav = ref<QuickLink[]>()
  const topicList = ref<TopicRecord[]>()
  let running: Promise<unknown> | undefined
  let hasFailed = false

  /** A block that can't be had keeps what it showed. */
  async function fill<Row>(block: Ref<Row[] | undefined>, call: Promise<ApiResult<Row[]>>) {
    try {
      const { data } = await call
      await postsStand
      block.value = data ?? block.value
    } catch (error) {
      hasFailed = true
      processError(error)
    }
    block.value ??= []
  }

  function getRecommendApi() {
    if (!running) hasFailed = false
    running ??= Promise.all([
      fill(recommendBanner, http.post('/banner/getBanners', { type: '推荐页Banner' })),
      fill(recommendNav, http.get('/quickLink/getQuickLinks')),
      fill(topicList, http.get('/topic/listQueryRecommendTopicForHome')),
    ]).finally(() => { running = undefined })
    return running
  }

  return {
    recommendBanner, recommendNav, topicList, getRecommendApi,
    /** The line is back: asks again when something is missing. */
    fillGaps() { if (hasFailed) void getRecommendApi() },
  }
}
