import { reactive } from 'vue'
import type { Id } from '@/api/common'
import type { GameInfo } from '@/api/game'
import type { MvPrivilege } from '@/api/member'
import { useAction } from '@/composables/useAction'
import { isLoginGo } from '@/mixins/basics'
import { withQuery } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { showFailure } from '@/utils/network/showFailure'
import { view } from '@/utils/ui/viewUtil'

const toLink = (url: string) => (/^(http|\/)/.test(url) ? url : `/${url}`)

/** Opens what a privilege leads to: a service at once, a gift page once a game is picked. */
export function usePrivilege() {
  const action = useAction()
  let link = ''

  const state = reactive({
    showGameList: false,
    gameList: [] as GameInfo[],
    run({ type, jumpUrl = '', giftbagType }: MvPrivilege) {
      if (type === 'SRV') return router.navigateTo(toLink(jumpUrl))
      if (!isLoginGo('current', 0)) return
      void action.run(
        () => http.get('/morvane/getAllEnableGames', { giftbagType }),
        ({ data }) => {
          link = toLink(jumpUrl)
          state.gameList = data ?? []
          state.showGameList = true
        },
        {
          reads: true,
          failed(error) {
            showFailure(error)
            void view.showToast('获取游戏列表失败')
          },
        },
      )
    },
    check: ({ gameId }: { gameId?: Id }) => router.navigateTo(withQuery(link, { gameId })),
  })
  return state
}
