import { inject, type InjectionKey } from 'vue'
import type { PostRecord, WendaStatus } from '@/api/post'
import type { CommentType, PostCommentRecord } from '@/api/postComment'
import type VkImageUploadSlot from '@/components/vkImageUploadSlot/vkImageUploadSlot.vue'

export type CommentListener = (comment: PostCommentRecord) => void
/** `left` counts the replies that are left. `last` is one of them, for the preview. */
export type DeleteListener = (comment: PostCommentRecord, left: number, last?: PostCommentRecord) => void

// A page has one of each sheet. The setters describe one opening, and `open` comes last.

export interface InputBox {
  setType(type: CommentType): InputBox
  setToCommentId(id: string): InputBox
  setToGamerId(id: string): InputBox
  setPlaceholder(text: string): InputBox
  setListener(sent: CommentListener, failed?: (error: unknown) => void): InputBox
  open(): void
}

export interface ReplyBox {
  setTopComment(comment: PostCommentRecord): ReplyBox
  setReplyListener(listener: CommentListener): ReplyBox
  setDeleteListener(listener: DeleteListener): ReplyBox
  open(): void
  close(): void
}

export interface LongPressMenu {
  setCommentData(comment: PostCommentRecord): LongPressMenu
  setPostGamerId(gamerId: string): LongPressMenu
  /** Without one, the menu offers no delete. */
  setDeleteListener(listener?: () => void): LongPressMenu
  open(): void
  close(): void
}

export interface BountyBox {
  setListener(listener: (amount: number) => void): BountyBox
  open(): BountyBox
}

/** What the post page has and the guide page lacks. */
export interface PostExtras {
  postType?: PostRecord['dataType']
  wendaStatus?: WendaStatus
  isSetBounty?: boolean
  bountyBox?: () => BountyBox
  vkImageUpload?: () => InstanceType<typeof VkImageUploadSlot>
}

/** What a post's page provides to its descendants. Injected as a getter, so that it is always current. */
interface PostPageContext extends PostExtras {
  postId: string
  inputBox: () => InputBox
  replyBox: () => ReplyBox
  longPressMenu: () => LongPressMenu
}

export const postContext: InjectionKey<() => PostPageContext> = Symbol('postContext')
export const usePostPageContext = () => inject(postContext)!
