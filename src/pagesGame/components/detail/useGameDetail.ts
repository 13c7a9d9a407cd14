import { usePage } from '@shell/pages'
import type { GameDetail, GameInfo } from '@/api/game'
import { countFollower } from '@/components/game/followCount'
import { useAction } from '@/composables/useAction'
import { useResource } from '@/composables/useResource'
import type { ShareData } from '@/mixins/basics'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { hasCodePart } from '@/utils/network/readError'
import { view } from '@/utils/ui/viewUtil'

const TOAST_TIME = 1500

export const gameShareData = ({ gameId, name, icon, commentScoreStr, ratingTotalCount }: GameInfo): ShareData => ({
  title: name,
  summary: `Veltorix评分：${commentScoreStr || '0.0'}（${ratingTotalCount ?? 0}vez评分）`,
  imageUrl: icon ?? '',
  href: link('/pagesGame/detail', { gameId }),
})

/** The game that the page's query names. The page is left when there is no such game. */
export function useGameDetail() {
  const page = usePage()
  const { gameId } = page.query

  async function getGameDetail(): Promise<{ data?: GameDetail }> {
    if (!gameId) return {}
    try {
      return await http.get('/game/getGameInfoOfLibrary', { gameId })
    } catch (error) {
      if (!hasCodePart(error, 'gameNotFound')) throw error
      router.goPathDelay('', 'goBack', TOAST_TIME, page)
      return {}
    }
  }
  const detail = useResource(getGameDetail)

  const following = useAction()
  const followGame = ({ gameId }: GameInfo) =>
    following.run(
      () => http.post('/game/followGame/:gameId', { gameId }),
      () => {
        void view.showToast('关注成功')
        // A refresh may have brought the follow already.
        if (!detail.data || detail.data.isFollow) return
        const game = detail.data.gameInfoVO
        detail.patch({ isFollow: true, gameInfoVO: { ...game, followNum: countFollower(game.followNum, 1) } })
      },
    )

  return { detail, followGame }
}
