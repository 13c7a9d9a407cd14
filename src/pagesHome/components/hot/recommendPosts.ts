import type { PostPageQuery } from '@/api/post'
import { http } from '@/utils/network/http'
import { isUnanswered } from '@/utils/network/readError'

export const PAGE_SIZE = 20
/** The list shows a failure. */
const request = (query: PostPageQuery) => http.post('/post/pageQueryPosts', query, { showToast: false })

let early: ReturnType<typeof request> | undefined
let prefetched = false

/** The home page opens with these posts, so they are requested before it renders anything, or renews the login. */
export function prefetchRecommendPosts() {
  if (prefetched) return
  prefetched = true
  early = request({ pageNum: 1, pageSize: PAGE_SIZE, scene: 'homeV2', isHaveMedia: true, city: '' })
  early.catch(() => {})
}

export function recommendPosts(query: PostPageQuery) {
  const posts = early?.catch((error: unknown) => {
    // The login may have turned out to be over, or the server to refuse its token of last time.
    if (!isUnanswered(error)) return request(query)
    throw error
  })
  early = undefined
  return posts ?? request(query)
}
