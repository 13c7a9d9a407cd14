import { expect, it } from 'vitest'
import { effectScope, nextTick } from 'vue'
import type { PostCommentRecord } from '@/api/postComment'
import { markAsked } from '@/composables/useRowChanges'
import { bus } from '@/utils/bus'
import { useCommentRows } from './useCommentRows'

it('keeps a like and an adoption when a page that was on its way brings an older state', async () => {
  const { rows, patch } = effectScope().run(useCommentRows)!
  const page = () => [{ postCommentId: '1' }, { postCommentId: '2' }] as PostCommentRecord[]
  rows.value = page()
  const late = page()
  markAsked(late, performance.now())
  bus.emit('comment_liked', '1', { isThumbsUp: true, thumbsUpNum: 3 })
  patch('2', { isAdopt: true })
  rows.value = late
  await nextTick()
  expect(rows.value).toEqual([
    { postCommentId: '1', isThumbsUp: true, thumbsUpNum: 3 },
    { postCommentId: '2', isAdopt: true },
  ])
})
