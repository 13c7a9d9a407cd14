import { afterEach, describe, expect, it, vi } from 'vitest'
import { openSheet } from '../../../../tests/inSheet'
import CommentSubmitPop from './c2c/CommentSubmitPop.vue'
import CommentPopup from './stdsrv/CommentPopup.vue'

vi.mock('@/utils/chat/imUtil')
afterEach(() => vi.restoreAllMocks())

describe('the review of a C2C order', () => {
  const order = { orderId: '1', srvSkuId: '10', qvpGamerId: '2' }
  const tagsOf = (names: string) => [...names].map(tagName => ({ tagName, gameId: `game${tagName}` }))
  const tagSets = { starTag5: tagsOf('ABCD'), starTag2: tagsOf('E') }

  it.each([
    [[], { star: 5, tags: [], gameId: '' }],
    [['C', 'A', 'B', 'D'], { tags: ['C', 'A', 'B'], gameId: 'gameB' }],
    [['C', 'A', 'B', 'A', 'D'], { tags: ['C', 'B', 'D'], gameId: 'gameD' }],
    [['A', '2星', 'E'], { star: 2, tags: ['E'] }],
  ])('after taps on %j', async (taps, sent) => {
    const { tap, post, wrapper } = await openSheet(CommentSubmitPop, order, () => tagSets)
    await tap(...taps, '提交评价')
    expect(post.mock.lastCall?.[1]).toMatchObject({ orderId: '1', qvpGamerId: '2', ...sent })
    expect(wrapper.emitted('refresh')).toHaveLength(1)
  })

  it('has nothing of the previous order, also when the new tags fail to load', async () => {
    const read = vi.fn().mockResolvedValueOnce(tagSets).mockRejectedValue({ code: 'busy' })
    const { tap, post, reopen, button, textarea } = await openSheet(CommentSubmitPop, order, read)
    await textarea().setValue('很好')
    await tap('A', '提交评价')
    await reopen({ orderId: '3', srvSkuId: '30' })
    expect(button('A')).toBeUndefined()
    await tap('提交评价')
    expect(post.mock.lastCall?.[1]).toMatchObject({ orderId: '3', content: '', tags: [], gameId: '' })
  })
})

it.each([
  [true, '1', { star: 2, content: '一般' }],
  [true, '2', { star: 5, content: '' }],
  [false, '1', { star: 5, content: '' }],
])('a standard review with keepDraft %s, reopened for order %s', async (keepDraft, orderId, sent) => {
  const { tap, post, reopen, textarea } = await openSheet(CommentPopup, { orderId: '1', keepDraft })
  await textarea().setValue('一般')
  await tap('2星')
  await reopen({ orderId })
  await tap('确认')
  expect(post.mock.lastCall?.[1]).toMatchObject({ orderId, imgs: '', ...sent })
})
