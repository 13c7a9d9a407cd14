import type { PostPageQuery } from '@/api/post'
import { http } from '@/utils/network/http'

export const PAGE_SIZE = 20
const ask = (query: PostPageQuery) => http.post('/post/pageQueryPosts', query)

// The app opens with these posts: they are asked for before anything is drawn.
let early: ReturnType<typeof ask> | undefined = ask({
  pageNum: 1,
  pageSize: PAGE_SIZE,
  scene: 'homeV2',
  isHaveMedia: true,
  city: '',
})

export function recommendPosts(query: PostPageQuery) {
  const posts = early ?? ask(query)
  early = undefined
  return posts
}
