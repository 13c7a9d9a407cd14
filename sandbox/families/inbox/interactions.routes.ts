/*
 * Answers three lists about the caller: who visited, who liked and who commented. Each route hands
 * its entries, a counter name and a row mapper to one shared reader, which filters by the block
 * list, cuts a page and then clears the counter. Rows for likes and comments grow from a common
 * base and add their own view of whether the content still exists.
 */
import type { CommentRecord, InteractionApi, LikeRecord, VisitorRecord } from '../../../src/api/inbox'
import type { PageQuery } from '../../../src/api/common'
import { formatDateTime } from '../../dates'
import type { Input } from '../../input'
import type { Counter } from '../../notices'
import { paged } from '../../paging'
import { serve } from '../../routes'
import type { Gamer } from '../../world'
import type { Post } from '../../world/community'
import { typeOf } from '../community/commentRows'
import { authorOf, rowOf } from '../community/rows'

const PAGE_SIZE = 20
const GONE = '该内容已删除'
const kindNames: Record<Post['dataType'], string> = {
  post: '动态',
  wenda: '问题',
  game_comment: '游戏点评',
  game_strategy: '游戏攻略',
}

/** Who visited, liked and commented. Reading a list clears its counter. */
export default serve<InteractionApi>(({ world }) => {
  const { comments, community, interactions, notices, visitors } = world

  function read<Entry extends { key: string; gamerId: string }, Row>(
    { me, input }: { me: Gamer; input: Input<PageQuery> },
    counter: Counter,
    entries: readonly Entry[],
    toRow: (entry: Entry) => Row,
  ) {
    // Blocked gamers are dropped before paging, so they leave no gaps in a page.
    const visible = entries.filter(({ gamerId }) => !community.blocks.has(me.gamerId, gamerId))
    // Built before the counter is touched, so an error thrown here leaves the counter as it was. A
    // request without pageNum counts as page 1 and clears it; pageNum 2 does not.
    const page = paged(input, visible, 'key', toRow, PAGE_SIZE)
    // What arrives while somebody scrolls is on none of the later pages.
    if ((input.number('pageNum') ?? 1) === 1) notices.read(me.gamerId, counter)
    return page
  }

  // Searches for the very same object, so a copy of a post would count as deleted. A post with a
  // guide is looked up among the guides, any other among the posts.
  const isDeleted = (post: Post) => !(post.guide ? community.guides : community.posts).includes(post)
  // A deleted post gets an empty picture, and rowOf is then not called for it. Its postId and
  // dataType still go out.
  function reactionOf({ gamerId, time, post }: { gamerId: string; time: number; post: Post }) {
    const { gamerName, gamerAvatar, gamerIdentity } = authorOf(world, gamerId)
    return {
      gamerId,
      nickName: gamerName,
      avatar: gamerAvatar,
      gamerIdentity,
      createDt: formatDateTime(time),
      postId: post.postId,
      dataType: post.dataType,
      fileImg: isDeleted(post) ? '' : rowOf(world, post).coverImg,
    }
  }

  return {
    'POST /relation/getMyVisitorList': call =>
      read(call, 'visitorNumber', visitors.of(call.me.gamerId), ({ gamerId, time }): VisitorRecord => {
        const { gamerName, gamerAvatar, gamerIdentity } = authorOf(world, gamerId)
        return { gamerId, name: gamerName, avatar: gamerAvatar, gamerIdentity, lastDt: formatDateTime(time) }
      }),

    'POST /post/pagedThumbsUpToMyList': call =>
      read(call, 'thumbsUpMeNumber', interactions.likesTo(call.me.gamerId), (like): LikeRecord => {
        const { post, comment } = like
        // A like on a comment expires with the comment or with its post; a like on the post itself
        // depends on the post alone. Otherwise the first text that is not empty is shown: comment,
        // title, then body.
        const isContentExpired = isDeleted(post) || (!!comment && !comments.exists(comment))
        return {
          ...reactionOf(like),
          type: comment ? typeOf(comment) : 'P',
          dataTypeName: kindNames[post.dataType],
          content: isContentExpired ? GONE : comment?.content || post.title || post.content,
          isContentExpired,
        }
      }),

    'POST /postComment/pagedCommentReplyToMyList': call =>
      read(call, 'replyCommentNumber', interactions.commentsTo(call.me.gamerId), (entry): CommentRecord => {
        const { post, comment } = entry
        // Here the two causes are reported apart, the post in one flag and the comment in the
        // other. Either one blanks the content.
        const [isPostDel, isContentExpired] = [isDeleted(post), !comments.exists(comment)]
        return {
          ...reactionOf(entry),
          type: typeOf(comment),
          postCommentId: comment.commentId,
          topCommentId: comment.top?.commentId,
          replyToPostId: post.postId,
          content: isPostDel || isContentExpired ? '' : comment.content,
          replyToContent: comment.replyTo?.content,
          isPostDel,
          isContentExpired,
        }
      }),
  }
})
