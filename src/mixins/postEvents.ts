import type { Id } from '@/api/common'
import type { PostRedPacketInfo } from '@/api/post'
import { bus, type BusEvents } from '@/utils/bus'

/** A comment that was adopted, as the comment lists hold it. */
export interface AdoptedComment {
  gamerNickName: string
  content: string
}

declare module '@/utils/bus' {
  interface BusEvents {
    // Post changes. Every open list applies them: see `usePostPagedHelper`.
    update_post_like: (postId: Id, isThumbsUp: boolean) => void
    update_post_delete: (postId: Id) => void
    update_post_follow: (gamerId: Id, isFollow: boolean) => void
    update_post_RP_status: (postId: Id, status: PostRedPacketInfo['status']) => void
    update_post_adopt_comment: (postId: Id, comment: AdoptedComment) => void
    /** The post has so many comments more, or less. */
    update_post_comment: (postId: Id, change: number) => void
    /** It may have a new comment or an adopted answer, although no reply says so. Its page reads it again. */
    post_outdated: (postId: Id) => void
    /** The review editor has saved or deleted a game review. */
    EVALUATE_RELEASE: () => void
  }
}

const sender =
  <Name extends keyof BusEvents>(name: Name) =>
  (...change: Parameters<BusEvents[Name]>) =>
    bus.emit(name, ...change)

export const mixin_emitPostLike = sender('update_post_like')
export const mixin_emitPostDelete = sender('update_post_delete')
export const mixin_emitPostFollow = sender('update_post_follow')
export const mixin_emitPostRPStatus = sender('update_post_RP_status')
export const mixin_emitPostAdoptComment = sender('update_post_adopt_comment')
export const mixin_emitPostComment = sender('update_post_comment')
