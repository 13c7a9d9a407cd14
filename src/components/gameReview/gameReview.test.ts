import { flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it, vi } from 'vitest'
import type { PostRecord } from '@/api/post'
import VkShare from '@/components/vkShare/vkShare.vue'
import { bus } from '@/utils/bus'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { openPage } from '../../../tests/inPage'
import { post } from '../../../tests/post'
import GameEvaluate from './GameEvaluate.vue'
import ReviewActions from './ReviewActions.vue'
import { reportLink, reviewShareData } from './reviewLinks'

vi.mock('@/utils/chat/imUtil')
afterEach(() => vi.restoreAllMocks())

const gameInfo = { gameId: '3', name: 'A&B', logo: 'logo.png' }
const review = (more: Partial<PostRecord> = {}) => post({ dataType: 'game_comment', gameInfo, ...more })

it.each([
  [{ summary: '正文', title: '标题' }, '正文', '正文'],
  [{ summary: '', title: '标题&' }, '标题&', '标题&'],
  [{ summary: '😀'.repeat(61) }, '😀'.repeat(61), '😀'.repeat(60)],
])('shares and reports %j', (texts, shared, quoted) => {
  expect(reviewShareData(review(texts)).summary).toBe(shared)
  expect(new URL(reportLink(review(texts)), 'http://app').searchParams.get('content')).toBe(quoted)
})

it.each([
  { list: [], isRating: false, shown: ['写点评'] },
  { list: [], isRating: true, shown: [] },
  { list: [review()], isRating: false, shown: ['全部点评', '写点评'] },
  { list: [review()], isRating: true, shown: ['全部点评'] },
])('the block offers $shown', async ({ shown, ...props }) => {
  const { global } = await openPage()
  const block = mount(GameEvaluate, { global, props: { gameDetail: gameInfo, ...props } })
  expect(block.text().match(/全部点评|写点评/g) ?? []).toEqual(shown)
})

async function openActions(row: PostRecord) {
  const { global } = await openPage()
  const actions = mount(ReviewActions, { global, props: { canBlock: true } })
  actions.vm.open(row)
  await flushPromises()
  return { actions, sheet: actions.getComponent(VkShare) }
}

it('reports a release once, and only after its own edit; one cannot block oneself', async () => {
  const navigate = vi.spyOn(router, 'navigateTo').mockReturnValue()
  const { actions, sheet } = await openActions(review({ postId: '9', isCurrentUser: true }))
  expect(sheet.props()).toMatchObject({ isEdit: true, isDelete: true, isReport: false, gamerId: '' })
  bus.emit('EVALUATE_RELEASE')
  sheet.vm.$emit('edit')
  bus.emit('EVALUATE_RELEASE')
  bus.emit('EVALUATE_RELEASE')
  expect(navigate).toHaveBeenCalledWith('/pagesGame/evaluate/release?postId=9&gameId=3&gameName=A%26B')
  expect(actions.emitted('edited')).toHaveLength(1)
})

it('deletes once for two taps, and reports no deletion that failed', async () => {
  const { actions } = await openActions(review({ isCurrentUser: true }))
  const request = vi.spyOn(http, 'get').mockRejectedValueOnce({ code: 'no' }).mockResolvedValue({ code: 'succ' })
  const confirm = () => actions.getComponent({ name: 'vkConfirmPopu' }).vm.$emit('confirm')
  confirm()
  await flushPromises()
  expect(actions.emitted('deleted')).toBeUndefined()
  confirm()
  confirm()
  await flushPromises()
  expect(request).toHaveBeenCalledTimes(2)
  expect(actions.emitted('deleted')).toHaveLength(1)
})
