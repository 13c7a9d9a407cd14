import { watch, type Ref } from 'vue'
import type { Id } from '@/api/common'
import type { PostRecord } from '@/api/post'
import { currentUser } from '@/mixins/basics'
import { sameId } from '@/utils/sameId'
import { useBusEvent } from './useBusEvent'
import { useRowChanges } from './useRowChanges'

export function setLiked(post: PostRecord, isThumbsUp: boolean) {
  // The record may already include this change, or have missed the previous one.
  if (Boolean(post.isThumbsUp) === isThumbsUp) return
  post.isThumbsUp = isThumbsUp
  post.thumbsUpNum = Math.max(0, (Number(post.thumbsUpNum) || 0) + (isThumbsUp ? 1 : -1))
}

/**
 * Keeps a list of posts in step with what happens to them anywhere in the app, as long as its page or component lives.
 * With its `PagedList` it also takes in what the user publishes.
 */
export function usePostPagedHelper(
  list: Ref<PostRecord[]>,
  paged?: Readonly<Ref<{ refreshAtTop: () => void } | null>>,
) {
  const change = useRowChanges(list)
  const postsOf = (postId: Id) => list.value.filter(post => sameId(post.postId, postId))

  useBusEvent('update_post_like', (postId, isThumbsUp) =>
    change(() => {
      for (const post of postsOf(postId)) setLiked(post, isThumbsUp)
    }),
  )
  useBusEvent('update_post_delete', postId =>
    change(() => {
      const left = list.value.filter(post => !sameId(post.postId, postId))
      if (left.length < list.value.length) list.value = left
    }),
  )
  useBusEvent('update_post_follow', (gamerId, isFollow) =>
    change(() => {
      for (const { authorInfo } of list.value)
        if (authorInfo && sameId(authorInfo.gamerId, gamerId)) authorInfo.isFollow = isFollow
    }),
  )
  useBusEvent('update_post_RP_status', (postId, status) =>
    change(() => {
      for (const { extInfos } of postsOf(postId)) if (extInfos?.RP) extInfos.RP.status = status
    }),
  )
  useBusEvent('update_post_adopt_comment', (postId, { gamerNickName, content }) =>
    change(() => {
      for (const post of postsOf(postId)) {
        if (post.dataType === 'wenda')
          Object.assign(post, {
            wendaStatus: 'resolved',
            wendaStatusStr: '已解决',
            wendaAdoptComment: { gamerName: gamerNickName, content },
          })
      }
    }),
  )
  const showNewPost = () => paged?.value?.refreshAtTop()
  useBusEvent('POST_UPLOAD', showNewPost)
  useBusEvent('QA_UPLOAD', showNewPost)
  // Once only: nothing tells whether a later count has this comment already.
  useBusEvent('update_post_comment', (postId, difference) => {
    for (const post of postsOf(postId)) post.commentNum = Math.max(0, (Number(post.commentNum) || 0) + difference)
  })
  // Likes and follows were those of the gamer who has left.
  watch(
    () => currentUser.value?.gamerId,
    (_now, before) => {
      if (before === undefined) return
      for (const post of list.value) {
        Object.assign(post, { isThumbsUp: false, isCurrentUser: false })
        if (post.authorInfo) post.authorInfo.isFollow = false
      }
    },
  )
}
