import type { CommentRecord, LikeRecord } from '@/api/inbox'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { view } from '@/utils/ui/viewUtil'

const descriptions: Partial<Record<string, string>> = {
  wenda: '回答了你的问题',
  post: '评论了你的动态',
  game_strategy: '评论了你的游戏攻略',
  game_comment: '评论了你的游戏点评',
}

export const postDescribe = (dataType: string, type: CommentRecord['type']) =>
  type === 'R' || type === 'S' ? '回复了你的评论' : (descriptions[dataType] ?? '')

/** Opens the post behind a like or a comment; `query` says where in it. */
function goPostDetail(
  { isContentExpired, dataType, postId }: LikeRecord | CommentRecord,
  query: { postId: string; comment?: string },
) {
  if (isContentExpired) void view.showToast('该内容已删除')
  else if (dataType === 'game_strategy') router.navigateTo(link('/pagesPost/strategyDetail', { postId }))
  else router.navigateTo(link('/pagesPost/postDetail', { ...query, type: dataType }))
}

export const openLiked = (like: LikeRecord) => goPostDetail(like, { postId: like.postId })

export const openCommented = (row: CommentRecord) =>
  goPostDetail(row, { postId: row.replyToPostId, comment: row.type === 'C' ? row.postCommentId : row.topCommentId })
