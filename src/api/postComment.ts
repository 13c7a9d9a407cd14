import type { Id, PageQuery } from './common'
import type { AuthorInfo, ThumbsUpResult } from './post'

/** "C": a comment on the post. "R": a reply to such a top comment. "S": a reply to a reply. */
export type CommentType = 'C' | 'R' | 'S'

/** A comment or a reply. Only one that was just posted can carry a win from the post's red packet. */
export interface PostCommentRecord extends ThumbsUpResult {
  postCommentId: string
  type: CommentType
  gamerId: string
  gamerNickName: string
  gamerAvatar: string
  isOfficial?: boolean
  gamerIdentity?: AuthorInfo['gamerIdentity']
  /** Its author wrote the post. */
  isPostCreator?: boolean
  /** The viewer wrote it. */
  isCommentCreator?: boolean
  content: string
  commentImg?: string
  createDtStr?: string
  ipAddr?: string
  replyToGamerNickName?: string
  isThumbsUp?: boolean
  thumbsUpNum?: number
  replyPostCommentNum?: number
  /** The first one is the preview. */
  replyPostComment?: PostCommentRecord[]
  isAdopt?: boolean
  isShowAdoptButton?: boolean
  /** The coins that were paid for the adopted answer. */
  rewardAmount?: number
}

export interface PostCommentBody {
  content: string
  postId: Id
  type: CommentType
  commentImg?: string | null
  commentSource?: 'post' | 'topComment'
  replyToGamerId?: Id
  replyToCommentId?: Id
}

interface CommentLike {
  blogPostId: Id
  postCommentId: Id
}

export interface PostCommentApi {
  'POST /postComment/pagePostCommentForPostDetail': { input: PageQuery & { postId: Id }; reply: PostCommentRecord[] }
  'POST /postComment/pagePostCommentForTopComment': {
    input: PageQuery & { topPostCommentId: Id }
    reply: PostCommentRecord[]
  }
  'POST /postComment/comment': { once: true; input: PostCommentBody; reply: PostCommentRecord }
  'POST /postComment/clickPostCommentThumbsUp': { input: CommentLike }
  'POST /postComment/cancelPostCommentThumbsUp': { input: CommentLike }
  'POST /postComment/gamerDeletePostComment': { input: { postCommentId: Id } }
}

declare module './contract' {
  interface Endpoints extends PostCommentApi {}
}
