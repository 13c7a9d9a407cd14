/*
 * Records likes, follows and comments and tells the gamers concerned through three feeds. The link
 * collections hold who liked or followed what; the feeds hold what the addressee sees, and
 * `hearsOf` decides only about the latter. A like or follow is therefore stored even when its
 * addressee has blocked the gamer.
 */
import { DAY } from '../clock'
import type { World } from '../world'
import type { Post } from '../world/community'
import type { Comment } from '../world/community/comments'
import { createFeed, hearsOf } from './feed'

/** Likes, follows and comments, with what their addressees learn of them. Entries outlive a deleted post or comment. */
export function createInteractions(world: World) {
  const { community, comments, clock } = world
  // Base for fans without a feed entry: fan '20007' is dated 14 + 7 = 21 days before this.
  const startedAt = clock.now()
  const likes = createFeed<{ gamerId: string; post: Post; comment?: Comment }>(world, 'thumbsUpMeNumber')
  const replies = createFeed<{ gamerId: string; post: Post; comment: Comment }>(world, 'replyCommentNumber')
  const fans = createFeed<object>(world, 'newFansNumber')

  function likeOf(gamerId: string, post: Post, comment?: Comment) {
    // A like belongs to the comment if there is one, otherwise to the post. The key names liker,
    // post and comment, so liking a post and liking a comment below it stay separate entries.
    const [links, id] = comment ? [comments.likes, comment.commentId] : [community.likes, post.postId]
    return { links, id, author: (comment ?? post).gamerId, key: [gamerId, post.postId, comment?.commentId].join(' ') }
  }
  /** Tells the author of a like that has been given. */
  function liked(gamerId: string, post: Post, comment?: Comment) {
    // Adds no link, so it can also announce likes that are already stored, as the seed does.
    const { author, key } = likeOf(gamerId, post, comment)
    if (hearsOf(world, author, gamerId)) likes.add(author, key, { gamerId, post, comment })
  }

  return {
    likesTo: likes.of,
    commentsTo: replies.of,

    liked,
    like(gamerId: string, post: Post, comment?: Comment) {
      const { links, id } = likeOf(gamerId, post, comment)
      // A repeated like must not move its entry to the front or give it a new time.
      if (links.has(id, gamerId)) return
      links.add(id, gamerId)
      liked(gamerId, post, comment)
    },
    unlike(gamerId: string, post: Post, comment?: Comment) {
      const { links, id, author, key } = likeOf(gamerId, post, comment)
      links.remove(id, gamerId)
      likes.remove(author, key)
    },

    /** Tells the author of the post, or of the comment that was answered. */
    commented(post: Post, comment: Comment) {
      const { gamerId, commentId, replyTo } = comment
      // A reply goes to the author of the answered comment only, not to the author of the post as
      // well.
      const addressee = (replyTo ?? post).gamerId
      if (hearsOf(world, addressee, gamerId)) replies.add(addressee, commentId, { gamerId, post, comment })
    },

    follow(fanId: string, gamerId: string) {
      if (community.follows.has(fanId, gamerId)) return
      community.follows.add(fanId, gamerId)
      // The key already names the fan, so the entry needs no data.
      if (hearsOf(world, gamerId, fanId)) fans.add(gamerId, fanId, {})
    },
    unfollow(fanId: string, gamerId: string) {
      community.follows.remove(fanId, gamerId)
      fans.remove(gamerId, fanId)
    },
    /** Seeded fans came weeks ago, a day apart. */
    followedAt: (fanId: string, gamerId: string) =>
      fans.of(gamerId).find(({ key }) => key === fanId)?.time ?? startedAt - (14 + (Number(fanId) % 100)) * DAY,
  }
}
export type Interactions = ReturnType<typeof createInteractions>
