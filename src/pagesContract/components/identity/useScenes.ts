import { reactive, ref, shallowRef } from 'vue'
import type { AuthFormGame, Scene } from '@/api/authApply'
import type { GamerType } from '@/api/myInfo'
import { useAction } from '@/composables/useAction'
import { link, type Params } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { postOnce } from '@/utils/network/postOnce'
import { view } from '@/utils/ui/viewUtil'
import type { IdentityStatus } from './useIdentityStatus'

const openForm = (query: Params) => router.navigateTo(link('/pagesContract/formView', query))

/** Starts an application: holds the tab, the game picker and a team leader's intent. */
export function useScenes(
  { status, prerequisites, getGamerIdentityStatus, onReply }: IdentityStatus,
  signFor: (game: AuthFormGame) => void,
) {
  const tab = ref<GamerType>()
  const scene = ref<Scene>()
  const gameList = shallowRef<AuthFormGame[]>([])
  const showGameList = ref(false)
  const showRejectReason = ref(false)
  const submitShow = ref(false)
  const action = useAction({ changes: status.refresh })
  const checking = useAction()

  const isUnderReview = () => !!status.data?.type && status.data.status === 'APPLY'
  onReply(({ type }) => (tab.value = type === 'GL_DL' ? 'GL' : 'GR'))

  function checkTab(chosen: GamerType) {
    if (chosen === tab.value) return
    if (isUnderReview()) void view.showToast('身份正在努力解锁中，暂不可更换，请稍候~')
    else tab.value = chosen
  }

  const applyAuthForm = () =>
    action.run(
      () => postOnce('/authApply/applyAuthForm', { formId: -1 }),
      () => void (submitShow.value = true),
    )

  const openPicker = (next: Scene) =>
    action.run(
      () => http.post('/authApply/getAuthFormGames', { scene: next }),
      ({ data }) => {
        if (!data?.length) return void view.showToast('运营未配置表单~')
        scene.value = next
        gameList.value = data
        showGameList.value = true
      },
      { reads: true },
    )

  function start(next: Scene) {
    showRejectReason.value = false
    if (isUnderReview()) return
    if (next === 'GL_DL') openForm({ scene: next })
    else void (next === 'GL_QY' ? applyAuthForm() : openPicker(next))
  }

  function getAllLibraryGames(next: Scene) {
    if (next === 'GL_QY' || next === 'GR_QY') return start(next)
    void checking.run(
      prerequisites.need,
      flags => {
        if (flags?.isSmrz && flags.isConnectDw) start(next)
        else if (flags) void view.showToast('请先完成前置任务~')
      },
      { reads: true },
    )
  }

  function onSelect(game: AuthFormGame) {
    if (scene.value === 'GR_QY') signFor(game)
    else openForm({ gameId: game.gameId, scene: scene.value })
  }

  function submitShowConfirm() {
    submitShow.value = false
    getGamerIdentityStatus()
  }

  return reactive({
    tab,
    scene,
    gameList,
    showGameList,
    showRejectReason,
    submitShow,
    checkTab,
    getAllLibraryGames,
    onSelect,
    submitShowConfirm,
  })
}
