import type { Id } from '@/api/common'
import { link } from '@/utils/navigation/link'
import { router } from './routerUtil'

/** `withInput` opens the post with the comment input focused. */
export const openPost = ({ postId }: { postId: Id }, withInput: boolean | number = false) =>
  router.navigateTo(link('/pagesPost/postDetail', { postId, withInput: withInput ? true : undefined }))
