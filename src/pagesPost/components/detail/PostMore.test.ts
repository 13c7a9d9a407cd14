import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import type { PostRecord } from '@/api/post'
import { bus } from '@/utils/bus'
import { openPage } from '../../../../tests/inPage'
import PostMore from './PostMore.vue'

vi.mock('@/utils/chat/imUtil')

it('reports a saved review once, and only after its edit entry was used', async () => {
  const { global, frame } = await openPage()
  const post: PostRecord = { postId: '1', dataType: 'game_comment', isCurrentUser: true }
  const onEdited = vi.fn()
  const more = mount(PostMore, { global, props: { post, onEdited } })
  bus.emit('EVALUATE_RELEASE')
  expect(onEdited).not.toHaveBeenCalled()

  await more.get('button').trigger('click')
  const edit = await vi.waitUntil(
    () => [...frame.querySelectorAll('button')].find(one => one.textContent.includes('编辑')),
    10_000,
  )
  edit.click()
  bus.emit('EVALUATE_RELEASE')
  bus.emit('EVALUATE_RELEASE')
  expect(onEdited).toHaveBeenCalledOnce()
})
