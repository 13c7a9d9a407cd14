import type { Id } from '@/api/common'
import { router } from './routerUtil'

/** A post was tapped: opens it, or with `withInput` opens it to write a comment. */
export const openPost = ({ postId }: { postId: Id }, withInput: boolean | number = false) =>
  router.navigateToWithParams('/pagesPost/postDetail', { postId, withInput: withInput ? true : undefined })
