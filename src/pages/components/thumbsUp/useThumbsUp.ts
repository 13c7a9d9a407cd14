import { computed, ref } from 'vue'
import type { Id } from '@/api/common'
import type { ThumbsUpResult } from '@/api/post'
import { isLoginGo } from '@/mixins/basics'
import { http } from '@/utils/http'
import { processError } from '@/utils/processError'
import { tool } from '@/utils/tool'

export interface LikedPost { postId: Id; isThumbsUp?: boolean; thumbsUpNum?: number | string; isRedPacket?: boolean }

const PAUSE = 500

const send = (liked: boolean, blogPostId: Id) => liked
  ? http.post<ThumbsUpResult>('/post/clickPostThumbsUp', { blogPostId }, { showToast: false })
  : http.post<ThumbsUpResult>('/post/cancelPostThumbsUp', { blogPostId })

/**
 * A like answers at once and is taken back when it is refused. The post says what holds; only what the user chose
 * and the server hasn't answered yet stands over it. `accepted` makes the post say so too.
 */
export function useThumbsUp(post: LikedPost, accepted: (liked: boolean, result: ThumbsUpResult) => void) {
  const chosen = ref<boolean>()
  const innerThumbsUp = computed(() => chosen.value ?? Boolean(post.isThumbsUp))
  const innerThumbsUpNum = computed(() => Math.max(0, (Number(post.thumbsUpNum) || 0) + Number(innerThumbsUp.value) - Number(post.isThumbsUp ?? false)))
  /** The like that was just given, for its animation. */
  const clickLike = ref(false)
  let wanted = false
  let busy = false

  /** One request at a time, until the server holds what the user chose last. */
  async function settle(held: boolean) {
    busy = true
    try {
      while (held !== wanted) {
        const liked = wanted
        const { data } = await send(liked, post.postId)
        held = liked
        accepted(liked, data ?? {})
      }
    } catch (error) { processError(error) }
    busy = false
    chosen.value = undefined
  }

  const toggle = tool.debounce(() => {
    if (!isLoginGo()) return
    const held = innerThumbsUp.value
    wanted = !held
    if (wanted) clickLike.value = true
    // Whoever won from a red packet may have to keep the like: that is for the server to say.
    if (wanted || !post.isRedPacket) chosen.value = wanted
    if (!busy) void settle(held)
  }, PAUSE, true)

  return { innerThumbsUp, innerThumbsUpNum, clickLike, toggle }
}
