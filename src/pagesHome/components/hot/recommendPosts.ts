import type { PostPageQuery } from '@/api/post'
import { http } from '@/utils/network/http'

export const PAGE_SIZE = 20
const request = (query: PostPageQuery) => http.post('/post/pageQueryPosts', query)

let early: ReturnType<typeof request> | undefined
let prefetched = false

/** The home page opens with these posts, so they are requested before it renders anything. */
export function prefetchRecommendPosts() {
  if (prefetched) return
  prefetched = true
  early = request({ pageNum: 1, pageSize: PAGE_SIZE, scene: 'homeV2', isHaveMedia: true, city: '' })
  early.catch(() => {}) // the list that takes it over shows the failure
}

export function recommendPosts(query: PostPageQuery) {
  const posts = early ?? request(query)
  early = undefined
  return posts
}
