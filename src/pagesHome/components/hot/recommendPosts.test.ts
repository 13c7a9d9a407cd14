import { expect, test, vi } from 'vitest'

test.each([
  ['login.expire', 2],
  ['server_no_response', 1],
])('after the early request failed with "%s", %i have been sent', async (code, count) => {
  vi.resetModules()
  const { http } = await import('@/utils/network/http')
  const post = vi.spyOn(http, 'post').mockRejectedValue({ code })
  const { prefetchRecommendPosts, recommendPosts } = await import('./recommendPosts')
  prefetchRecommendPosts()
  await expect(recommendPosts({ pageNum: 1, pageSize: 20 })).rejects.toEqual({ code })
  expect(post).toHaveBeenCalledTimes(count)
})
