import { Refusal } from '../../../reply'
import type { World } from '../..'
import { createLinks } from '../links'
import type { Post } from '../posts'
import { seedComments } from './seed'

export interface Comment {
  commentId: string
  postId: string
  gamerId: string
  content: string
  image?: string
  createdAt: number
  /** Likes from before the world began. */
  earlierLikes: number
  isAdopted?: boolean
  /** Of a top comment, oldest first. */
  replies: Comment[]
  /** Of a reply: the top comment of its thread, and the comment or reply that it answers. */
  top?: Comment
  replyTo?: Comment
}

/** Comments and replies. A post's seeded ones are made when they are first needed. */
export function createComments(world: World) {
  const startedAt = world.clock.now()
  const people = [...world.gamers.values()]
  const byPost = new Map<string, Comment[]>()
  const byId = new Map<string, Comment>()
  let lastId = 1_000_000

  /** The top comments, newest first. */
  function of(post: Post): Comment[] {
    let comments = byPost.get(post.postId)
    if (!comments) {
      comments = seedComments(people, post, startedAt)
      byPost.set(post.postId, comments)
      for (const top of comments) for (const one of [top, ...top.replies]) byId.set(one.commentId, one)
    }
    return comments
  }

  return {
    of,
    /** Comment id -> gamers who like it. */
    likes: createLinks(),

    exists: ({ commentId }: Comment) => byId.has(commentId),
    /** With a post, only a comment of that post will do. */
    must(commentId: string, post?: Post): Comment {
      const comment = byId.get(commentId)
      if (!comment || (post && post.postId !== comment.postId))
        throw new Refusal('postComment.notFound', '评论不存在或已被删除')
      return comment
    },

    add(post: Post, draft: Pick<Comment, 'gamerId' | 'content' | 'image' | 'replyTo'>): Comment {
      const top = draft.replyTo?.top ?? draft.replyTo
      const comment: Comment = {
        ...draft,
        commentId: String(++lastId),
        postId: post.postId,
        createdAt: world.clock.now(),
        earlierLikes: 0,
        replies: [],
        top,
      }
      byId.set(comment.commentId, comment)
      if (top) top.replies.push(comment)
      else post.commentNum = of(post).unshift(comment)
      return comment
    },

    /** A top comment takes its replies with it. */
    remove(post: Post, comment: Comment) {
      const list = comment.top?.replies ?? of(post)
      list.splice(list.indexOf(comment), 1)
      for (const { commentId } of [comment, ...comment.replies]) byId.delete(commentId)
      post.commentNum = of(post).length
    },
  }
}
