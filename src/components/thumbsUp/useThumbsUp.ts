import { computed, ref, shallowReactive } from 'vue'
import type { Id } from '@/api/common'
import type { ThumbsUpResult } from '@/api/post'
import { isLoginGo } from '@/mixins/basics'
import { useRootPageContext } from '@/mixins/pageContexts'
import { mixin_emitPostLike, mixin_emitPostRPStatus } from '@/mixins/postEvents'
import { http } from '@/utils/network/http'
import { tellFailure } from '@/utils/network/tellFailure'
import { tool } from '@/utils/tool'

export interface LikedPost {
  postId: Id
  isThumbsUp?: boolean
  thumbsUpNum?: number | string
  isRedPacket?: boolean
}

export type LikeListener = (postId: Id, liked: boolean, prize: ThumbsUpResult['openVcoinRedpacketResult']) => void

const PAUSE = 500

/** What was chosen and the server hasn't answered yet, by post: a card may leave meanwhile, and come back. */
const underway = shallowReactive(new Map<string, { wanted: boolean; shown: boolean }>())

const send = (liked: boolean, blogPostId: Id) =>
  liked
    ? http.post('/post/clickPostThumbsUp', { blogPostId }, { showToast: false })
    : http.post('/post/cancelPostThumbsUp', { blogPostId })

/**
 * A like answers at once and is taken back when it is refused. The post says what holds; only what the user chose
 * and the server hasn't answered yet stands over it. Every list hears of an accepted like, and the page of coins that it won,
 * unless the caller takes that over with `onAccepted`.
 */
export function useThumbsUp(post: LikedPost, onAccepted?: LikeListener) {
  const innerThumbsUp = computed(() => underway.get(String(post.postId))?.shown ?? Boolean(post.isThumbsUp))
  const innerThumbsUpNum = computed(() =>
    Math.max(0, (Number(post.thumbsUpNum) || 0) + Number(innerThumbsUp.value) - Number(post.isThumbsUp ?? false)),
  )
  /** The like that was just given, for its animation. */
  const clickLike = ref(false)
  const rootPageContext = useRootPageContext()

  // Not through events of the component: it may be gone by now, and would send none.
  const tellEverybody: LikeListener = (postId, liked, prize) => {
    mixin_emitPostLike(postId, liked)
    if (!liked || !prize?.redPacketId) return
    rootPageContext().openRewardTip?.({ type: 'like', ...prize })
    mixin_emitPostRPStatus(postId, 'received')
  }
  const accepted = onAccepted ?? tellEverybody

  /** One request at a time, until the server holds what the user chose last. */
  async function settle(postId: Id, held: boolean) {
    const key = String(postId)
    try {
      while (underway.get(key)!.wanted !== held) {
        const { data } = await send(!held, postId)
        held = !held
        accepted(postId, held, data?.openVcoinRedpacketResult)
      }
    } catch (error) {
      tellFailure(error)
    }
    underway.delete(key)
  }

  const toggle = tool.debounce(
    () => {
      if (!isLoginGo()) return
      const { postId, isRedPacket } = post
      const held = innerThumbsUp.value
      const wanted = !held
      if (wanted) clickLike.value = true
      const isBusy = underway.has(String(postId))
      // Whoever won from a red packet may have to keep the like: that is for the server to say.
      underway.set(String(postId), { wanted, shown: wanted || Boolean(isRedPacket) })
      if (!isBusy) void settle(postId, held)
    },
    PAUSE,
    true,
  )

  return { innerThumbsUp, innerThumbsUpNum, clickLike, toggle }
}
