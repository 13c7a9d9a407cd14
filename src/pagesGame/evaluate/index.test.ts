import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { PostRecord } from '@/api/post'
import { mixin_emitPostDelete, mixin_emitPostLike } from '@/mixins/postEvents'
import { http } from '@/utils/network/http'
import { openPage } from '../../../tests/inPage'
import { post } from '../../../tests/post'
import Reviews from './index.vue'

vi.mock('@/utils/chat/imUtil')
afterEach(() => vi.restoreAllMocks())

const OFFLINE = { code: 'device_no_network' }

function serve(rows: PostRecord[] = []) {
  return {
    header: vi.spyOn(http, 'get').mockResolvedValue({ code: 'succ', data: { isRating: true, ratingTotalCount: 7 } }),
    list: vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ', data: rows }),
  }
}

async function openReviews() {
  const { global } = await openPage('/pagesGame/evaluate/index?gameId=7')
  const page = mount(Reviews, { global })
  await flushPromises()
  return page
}

it('reads the header again when the list is retried after being offline', async () => {
  const { header, list } = serve()
  header.mockRejectedValueOnce(OFFLINE)
  list.mockRejectedValueOnce(OFFLINE)
  const page = await openReviews()
  expect(page.get('footer').text()).toBe('写点评')

  await page.get('.empty-view button').trigger('click')
  await flushPromises()
  expect(page.get('h2 small').text()).toBe('7')
  expect(page.get('footer').text()).toBe('你已点评过这款游戏')
})

it('keeps its pages when a post is deleted elsewhere, and counts no unlike of a like that it never saw', async () => {
  const review = post({ postId: '1', isThumbsUp: false, thumbsUpNum: 3 })
  const { header, list } = serve([review])
  await openReviews()
  header.mockClear()
  list.mockClear()

  mixin_emitPostLike('1', false)
  mixin_emitPostDelete('2')
  await flushPromises()
  expect(review.thumbsUpNum).toBe(3)
  expect(header).toHaveBeenCalledOnce()
  expect(list).not.toHaveBeenCalled()
})
