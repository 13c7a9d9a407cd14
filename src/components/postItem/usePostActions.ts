import type { PostRecord } from '@/api/post'
import { useShareGroup } from '@/components/vkShare/useShareGroup'
import { useAction } from '@/composables/useAction'
import { isLoginGo } from '@/mixins/basics'
import { mixin_emitPostDelete, mixin_emitPostFollow } from '@/mixins/postEvents'
import { blockGamer } from '@/utils/blockGamer'
import { http } from '@/utils/network/http'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { tool } from '@/utils/tool'
import { view } from '@/utils/ui/viewUtil'
import { quoteOf, shareDataOf } from './postTexts'

/** What can be done with a post on its card, beside reading and liking it. */
export function usePostActions(post: () => PostRecord) {
  const group = useShareGroup()
  if (!group) console.error('PostItem is not in ShareGroup')
  const action = useAction()

  // The events are part of the requests: a card may have been scrolled out of its list by the time of the response.
  const follow = () =>
    action.run(async () => {
      const { gamerId } = post().authorInfo!
      await http.post('/relation/followGamer', { gamerTargetId: gamerId })
      void view.showToast({ title: '关注成功', position: 'bottom' })
      mixin_emitPostFollow(gamerId, true)
    })

  const block = (close: () => void) =>
    action.run(async () => {
      const { postId, authorInfo } = post()
      await blockGamer(authorInfo!.gamerId)
      close()
      mixin_emitPostDelete(postId)
    })

  return {
    follow: tool.debounce(follow, 250, true),

    invite() {
      if (isLoginGo()) router.navigateTo(link('/pagesPost/invitePage', { postId: post().postId }))
    },

    share() {
      const { title } = post()
      const data = shareDataOf(post())
      group
        ?.getShareBoxInstance()
        .setShareData(title ? { ...data, summary: title } : data)
        .open()
    },

    showMore() {
      const { postId, dataType, isCurrentUser = false, authorInfo, gameInfo } = post()
      group
        ?.getShareBoxInstance()
        .setShareData(shareDataOf(post()))
        .setBlock(!isCurrentUser && !!authorInfo, close => void block(close))
        .setAppeal(!isCurrentUser, close => {
          close()
          router.navigateTo(
            link('/pagesGamer/report', {
              content: quoteOf(post()),
              type: 'DT',
              gamerId: authorInfo?.gamerId,
              sourceId: postId,
            }),
          )
        })
        .setEdit(isCurrentUser && dataType === 'game_comment', close => {
          router.navigateTo(
            link('/pagesGame/evaluate/release', { postId, gameId: gameInfo?.gameId, gameName: gameInfo?.name }),
          )
          close()
        })
        .setDelete(isCurrentUser, close => {
          close()
          group!.showDeleteConfirm(postId, () => mixin_emitPostDelete(postId))
        })
        .open()
    },
  }
}
