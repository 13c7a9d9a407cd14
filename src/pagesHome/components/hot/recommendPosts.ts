import type { PostPageQuery } from '@/api/post'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'

export const PAGE_SIZE = 20
/** The list shows a failure. */
const request = (query: PostPageQuery) => http.post('/post/pageQueryPosts', query, { showToast: false })

let early: { posts: ReturnType<typeof request>; generation: number } | undefined
let prefetched = false

/** The home page opens with these posts, so they are requested before it renders anything, or renews the login. */
export function prefetchRecommendPosts() {
  if (prefetched) return
  prefetched = true
  const posts = request({ pageNum: 1, pageSize: PAGE_SIZE, scene: 'homeV2', isHaveMedia: true, city: '' })
  posts.catch(() => {})
  early = { posts, generation: session.generation }
}

export function recommendPosts(query: PostPageQuery) {
  // The login may have turned out to be over, or the server to refuse its token of last time.
  const posts = early?.generation === session.generation ? early.posts.catch(() => request(query)) : request(query)
  early = undefined
  return posts
}
