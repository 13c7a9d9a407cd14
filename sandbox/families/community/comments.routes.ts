import type { PostCommentApi, PostCommentBody } from '../../../src/api/postComment'
import type { Input } from '../../input'
import { limitedImages } from '../../limits'
import { checkRealName } from '../../market/eligibility'
import { paged } from '../../paging'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import type { World } from '../../world'
import { mustPost } from '../../world/community'
import { winBy } from '../../world/community/redPackets'
import { commentRowOf } from './commentRows'
import { visibleTo } from './rows'

const MAX_LENGTH = 1000

function contentOf(world: World, gamerId: string, input: Input<PostCommentBody>): string {
  const { content } = input.all
  if (typeof content !== 'string' || !content.trim()) throw new Refusal('param.error', '请输入内容')
  if (Array.from(content).length > MAX_LENGTH) throw new Refusal('param.error', `评论不能超过${MAX_LENGTH}个字哦`)
  // Against spam, only those who have given their real name may post links.
  if (/https?:\/\//i.test(content)) checkRealName(world, gamerId)
  return content
}

/** Comments, replies and their likes. */
export default serve<PostCommentApi>(({ world }) => {
  const { comments, interactions } = world

  function likedIn(input: Input<{ blogPostId: string; postCommentId: string }>) {
    const post = mustPost(world, input.must('blogPostId'))
    return [post, comments.must(input.must('postCommentId'), post)] as const
  }

  return {
    'POST /postComment/pagePostCommentForPostDetail': {
      public({ me, input }) {
        const post = mustPost(world, input.must('postId'))
        const rows = visibleTo(world, me, comments.of(post))
        if (post.question) rows.sort((a, b) => Number(!!b.isAdopted) - Number(!!a.isAdopted))
        return paged(input, rows, 'commentId', comment => commentRowOf(world, post, comment, me))
      },
    },
    'POST /postComment/pagePostCommentForTopComment': {
      public({ me, input }) {
        const { postId, replies } = comments.must(input.must('topPostCommentId'))
        const post = mustPost(world, postId)
        return paged(input, visibleTo(world, me, replies), 'commentId', reply => commentRowOf(world, post, reply, me))
      },
    },

    'POST /postComment/comment': ({ me, input }) => {
      const { gamerId } = me
      const post = mustPost(world, input.must('postId'))
      const isReply = input.oneOf('type', ['C', 'R', 'S']) !== 'C'
      const replyTo = isReply ? comments.must(input.must('replyToCommentId'), post) : undefined
      const content = contentOf(world, gamerId, input)
      const [image] = limitedImages([input.text('commentImg')], 1)
      if (image && (isReply || !post.question)) throw new Refusal('param.error', '只有回答可以带图片')

      const comment = comments.add(post, { gamerId, content, image, replyTo })
      interactions.commented(post, comment)
      return {
        ...commentRowOf(world, post, comment, me),
        ...(!isReply && winBy('PL', post.redPacket, world, gamerId)),
      }
    },

    'POST /postComment/clickPostCommentThumbsUp': ({ me, input }) => interactions.like(me.gamerId, ...likedIn(input)),
    'POST /postComment/cancelPostCommentThumbsUp': ({ me, input }) =>
      interactions.unlike(me.gamerId, ...likedIn(input)),

    'POST /postComment/gamerDeletePostComment': ({ me, input }) => {
      const comment = comments.must(input.must('postCommentId'))
      if (comment.gamerId !== me.gamerId) throw new Refusal('postComment.notAuthor', '只能删除自己的评论')
      if (comment.isAdopted) throw new Refusal('postComment.adopted', '已被采纳的回答不能删除')
      comments.remove(mustPost(world, comment.postId), comment)
    },
  }
})
