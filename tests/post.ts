import type { PostRecord } from '../src/api/post'

/** A post as the lists hold it, made from the fields that matter. */
export const post = (fields: Partial<PostRecord> = {}): PostRecord => ({
  postId: '1',
  dataType: 'post',
  authorInfo: { gamerId: '9', gamerName: '初雪', gamerAvatar: '' },
  ...fields,
})
