import { inject } from 'vue'
import type { ApiResult, Id } from '@/api/common'
import type { ShareChain } from './chain'

/** What the cards of a list share: one sheet, and one question before a post is deleted. */
export interface ShareGroupMembers {
  getShareBoxInstance(): ShareChain
  /** `callback` gets the server's reply once the post is gone. */
  showDeleteConfirm(postId?: Id, callback?: (reply: ApiResult) => void): void
}

/** The group around this component. Outside any there is none, and nothing to share with. */
export const useShareGroup = (): ShareGroupMembers | undefined =>
  inject<(() => ShareGroupMembers) | undefined>('shareGroup', undefined)?.()
