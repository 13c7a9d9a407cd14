import type { PostRecord, ThumbsUpResult } from '@/api/post'
import { useRootPageContext } from '@/mixins/pageContexts'
import { mixin_emitPostLike, mixin_emitPostRPStatus } from '@/mixins/postEvents'

export type Prize = NonNullable<ThumbsUpResult['openVcoinRedpacketResult']>

/** Tells every list what `ThumbsUp` reports, and the page of coins that a like won; `unannounced` gets them where no page cares. */
export function usePostLike(post: () => PostRecord, unannounced: (prize: Prize) => void) {
  const rootPageContext = useRootPageContext()
  return {
    onThumbsUp({ openVcoinRedpacketResult: prize }: ThumbsUpResult) {
      const { postId } = post()
      mixin_emitPostLike(postId, true)
      if (!prize?.redPacketId) return
      const { openRewardTip } = rootPageContext()
      if (openRewardTip) openRewardTip({ type: 'like', ...prize })
      else unannounced(prize)
      mixin_emitPostRPStatus(postId, 'received')
    },
    onCancelThumbsUp: () => mixin_emitPostLike(post().postId, false),
  }
}
