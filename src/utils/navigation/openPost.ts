import type { Id } from '@/api/common'
import { router } from './routerUtil'

/** `withInput` opens the post with the comment input focused. */
export const openPost = ({ postId }: { postId: Id }, withInput: boolean | number = false) =>
  router.navigateToWithParams('/pagesPost/postDetail', { postId, withInput: withInput ? true : undefined })
