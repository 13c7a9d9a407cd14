import { expect, it, vi } from 'vitest'
import type { CommentRecord } from '@/api/inbox'
import { openPage, openUrls, settled } from '../../../../tests/inPage'
import { openCommented } from './reactions'

vi.mock('@/utils/chat/imUtil')

const comment: CommentRecord = {
  gamerId: '7',
  avatar: '',
  nickName: '',
  createDt: '',
  content: '',
  dataType: 'post',
  type: 'C',
  postId: '1',
  replyToPostId: '2',
  postCommentId: '3',
  topCommentId: '4',
}

it.each<[Partial<CommentRecord>, string?]>([
  [{ isPostDel: true }, '/pagesPost/postDetail?postId=2&comment=3&type=post'],
  [{ type: 'S', dataType: 'game_comment' }, '/pagesPost/postDetail?postId=2&comment=4&type=game_comment'],
  [{ dataType: 'game_strategy' }, '/pagesPost/strategyDetail?postId=1'],
  [{ isContentExpired: true }, undefined],
])('a comment with %o opens %s', async (fields, url) => {
  await openPage()
  openCommented({ ...comment, ...fields })
  await settled()
  expect(openUrls()[1]).toBe(url)
})
