import { inject } from 'vue'
import type { ApiResult, Id } from '@/api/common'
import type { ShareChain } from './chain'

/** Shared by a list's cards: one sheet and one delete confirmation. */
export interface ShareGroupMembers {
  getShareBoxInstance(): ShareChain
  /** `callback` gets the server's reply once the post is gone. */
  showDeleteConfirm(postId?: Id, callback?: (reply: ApiResult) => void): void
}

/** The enclosing `ShareGroup`, if any. */
export const useShareGroup = (): ShareGroupMembers | undefined =>
  inject<(() => ShareGroupMembers) | undefined>('shareGroup', undefined)?.()
