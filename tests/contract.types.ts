/** Never run: the type check fails here if the contract stops rejecting one of these mistakes. */
import type { RelationApi } from '@/api/relation'
import type { ListRequest } from '@/components/vkList/listRequest'
import { http } from '@/utils/network/http'
import { serve, type Route } from '../sandbox/routes'

// @ts-expect-error an unknown path
void http.get('/post/getTown')
// @ts-expect-error the wrong method
void http.post('/post/getCity')
// @ts-expect-error a misspelled optional field
void http.post('/post/pageQueryPosts', { pageNum: 1, gameID: '1' })
// @ts-expect-error input where there is none
void http.get('/post/getCity', { gameId: '1' })
// @ts-expect-error a path parameter left out
void http.get('/post/deletePost/:postId')
// @ts-expect-error a field that the reply doesn't have
void http.get('/im/genUserSig').then(({ data }) => data?.signature)

export const lists: ListRequest<'/post/pageQueryPosts'>[] = [
  { url: '/post/pageQueryPosts', method: 'post', params: { scene: 'homeV2' } },
  // @ts-expect-error the wrong method
  { url: '/post/pageQueryPosts', method: 'get' },
]

// @ts-expect-error endpoints without a route
serve<RelationApi>(() => ({ 'POST /relation/followGamer': () => {} }))

export const routes: Route<'POST /ugc/image/check'>[] = [
  // @ts-expect-error an unknown input field
  ({ input }) => input.flag('imageUrl'),
  // @ts-expect-error the wrong reply
  () => 'yes',
  // @ts-expect-error a public route may have no user
  { public: ({ me }) => me.isOfficial },
]
