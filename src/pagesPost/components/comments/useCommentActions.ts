import type { PostCommentRecord } from '@/api/postComment'
import { isLogin } from '@/mixins/basics'
import { usePostPageContext, type CommentListener } from './context'

/** What a tap and a long press on a comment open, in the list and in the replies popup. */
export function useCommentActions() {
  const postPageContext = usePostPageContext()

  return {
    reply(type: 'R' | 'S', { postCommentId, gamerId, gamerNickName }: PostCommentRecord, sent: CommentListener) {
      postPageContext()
        .inputBox()
        .setType(type)
        .setToCommentId(postCommentId)
        .setToGamerId(gamerId)
        .setPlaceholder(`⤷${gamerNickName}`)
        .setListener(sent)
        .open()
    },

    showOption(comment: PostCommentRecord, deleted?: () => void) {
      if (!isLogin.value) return
      postPageContext()
        .longPressMenu()
        .setCommentData(comment)
        .setPostGamerId(comment.gamerId)
        .setDeleteListener(deleted)
        .open()
    },
  }
}
