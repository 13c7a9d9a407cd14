import { computed, ref, shallowReactive } from 'vue'
import type { Id } from '@/api/common'
import type { ThumbsUpResult } from '@/api/post'
import { isLoginGo } from '@/mixins/basics'
import { useRootPageContext } from '@/mixins/pageContexts'
import { mixin_emitPostLike, mixin_emitPostRPStatus } from '@/mixins/postEvents'
import { http } from '@/utils/network/http'
import { showFailure } from '@/utils/network/showFailure'
import { tool } from '@/utils/tool'

interface LikedPost {
  postId: Id
  isThumbsUp?: boolean
  thumbsUpNum?: number | string
  isRedPacket?: boolean
  returnUrl?: string
}

export type LikeListener = (postId: Id, liked: boolean, prize: ThumbsUpResult['openVcoinRedpacketResult']) => void

const DEBOUNCE = 500

/** Pending likes by post. Module state, because a card may unmount and remount meanwhile. */
const pending = shallowReactive(new Map<string, { wanted: boolean; shown: boolean }>())

const send = (liked: boolean, blogPostId: Id) =>
  liked
    ? http.post('/post/clickPostThumbsUp', { blogPostId }, { showToast: false })
    : http.post('/post/cancelPostThumbsUp', { blogPostId })

/**
 * An optimistic like, rolled back on failure: the pending choice overrides the post's own state. On success it notifies
 * every list, and shows any coins won, unless `onAccepted` replaces that.
 */
export function useThumbsUp(post: LikedPost, onAccepted?: LikeListener) {
  const innerThumbsUp = computed(() => pending.get(String(post.postId))?.shown ?? Boolean(post.isThumbsUp))
  const innerThumbsUpNum = computed(() =>
    Math.max(0, (Number(post.thumbsUpNum) || 0) + Number(innerThumbsUp.value) - Number(post.isThumbsUp ?? false)),
  )
  /** The like that was just given, for its animation. */
  const clickLike = ref(false)
  const rootPageContext = useRootPageContext()

  // Not a component event: the component may be unmounted by now.
  const broadcast: LikeListener = (postId, liked, prize) => {
    mixin_emitPostLike(postId, liked)
    if (!liked || !prize?.redPacketId) return
    rootPageContext().openRewardTip?.({ type: 'like', ...prize })
    mixin_emitPostRPStatus(postId, 'received')
  }
  const accepted = onAccepted ?? broadcast

  /** One request at a time, until the server has the user's last choice. */
  async function settle(postId: Id, held: boolean) {
    const key = String(postId)
    try {
      while (pending.get(key)!.wanted !== held) {
        const { data } = await send(!held, postId)
        held = !held
        accepted(postId, held, data?.openVcoinRedpacketResult)
      }
    } catch (error) {
      showFailure(error)
    }
    pending.delete(key)
  }

  const toggle = tool.debounce(
    () => {
      if (!isLoginGo(post.returnUrl)) return
      const { postId, isRedPacket } = post
      const held = innerThumbsUp.value
      const wanted = !held
      if (wanted) clickLike.value = true
      const isBusy = pending.has(String(postId))
      // The server may refuse to remove a like that won a red packet, so that unlike is not optimistic.
      pending.set(String(postId), { wanted, shown: wanted || Boolean(isRedPacket) })
      if (!isBusy) void settle(postId, held)
    },
    DEBOUNCE,
    true,
  )

  return { innerThumbsUp, innerThumbsUpNum, clickLike, toggle }
}
