import type { Id, PageQuery } from './common'
import type { AuthorInfo, PostRecord } from './post'
import type { CommentType } from './postComment'

interface Actor {
  gamerId: string
  avatar: string
  gamerIdentity?: AuthorInfo['gamerIdentity']
}

export interface VisitorRecord extends Actor {
  name: string
  /** The latest visit. */
  lastDt?: string
}

/** What somebody did to one of the user's posts or comments. */
interface Reaction extends Actor {
  nickName: string
  createDt: string
  postId: string
  dataType: PostRecord['dataType']
  /** The post's thumbnail. */
  fileImg?: string
  content: string
  isContentExpired?: boolean
}

export interface LikeRecord extends Reaction {
  /** "P": a post was liked. Otherwise a comment or a reply. */
  type: 'P' | CommentType
  dataTypeName: string
}

export interface CommentRecord extends Reaction {
  type: CommentType
  postCommentId: string
  topCommentId?: string
  replyToPostId: string
  /** The user's text that was answered. */
  replyToContent?: string
  isPostDel?: boolean
}

export interface InteractionApi {
  'POST /relation/getMyVisitorList': { input: PageQuery; reply: VisitorRecord[] }
  'POST /post/pagedThumbsUpToMyList': { input: PageQuery; reply: LikeRecord[] }
  'POST /postComment/pagedCommentReplyToMyList': { input: PageQuery; reply: CommentRecord[] }
}

/** An official notice. */
export interface Notice {
  noticeId: string
  title: string
  /** "活动", "资讯", "公告" or another word. */
  noticeTagName: string
  /** The user has read it. */
  isNotify: boolean
  faceImg?: string
  isTop?: boolean
  createDt?: string
  /** HTML. */
  content: string
}

export interface NoticeApi {
  'POST /notice/getNotices': { input: PageQuery; reply: Notice[] }
  'GET /notice/getNotice/:id': { reply: Notice }
  /** Counts one view. */
  'POST /notice/updateNoticePvUv': { input: { noticeId: Id } }
}

export type NotifyType = 'skillSrv' | 'quest' | 'qvp' | 'wallet' | 'group' | 'club'

/** A system notification. */
export interface ServiceNotify {
  notifyId: string
  notifyType: NotifyType
  notifyDt: string
  title: string
  content: string
  customLogoUrl?: string
  /** A page's address, or for a group "apply_join_group" or "apply_join_group_pass". */
  url?: string
  /** With these markers: the join request's key, or the group's id in the chat. */
  customId?: string
  /** The user has read it. */
  isNotify: boolean
}

/** Numbers of unread notifications; a missing one is 0. */
export type UnreadNotifyPoints = Partial<Record<`${'all' | Lowercase<NotifyType>}RedPoint`, number>>

export interface NotifyApi {
  'GET /notify/getMyServiceUnReadNotify': { reply: UnreadNotifyPoints }
  'POST /notify/getNotifys': { input: PageQuery & { notifyType: NotifyType | '' }; reply: ServiceNotify[] }
  'GET /notify/isRead/:notifyId': {}
}

declare module './contract' {
  interface Endpoints extends InteractionApi, NoticeApi, NotifyApi {}
}
