import { ref } from 'vue'
import { getFounderClubs } from '@/components/club/founderClubs'
import { useAction } from '@/composables/useAction'
import { isLogin, isLoginGo } from '@/mixins/basics'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { processError } from '@/utils/network/processError'
import { view } from '@/utils/ui/viewUtil'

interface Options {
  gameId: string
  joinUrl: () => string | undefined
  /** Whether the user has a real name and a partner account. Prompts for what is missing. */
  passesGate: () => Promise<boolean>
}

/** The club column's two actions: joining a club, and publishing a declaration. */
export function useClubEntries({ gameId, joinUrl, passesGate }: Options) {
  const action = useAction()
  const isGoClubDeclaration = ref(false)
  const join = () => router.navigateDwclubJoin(joinUrl())
  // Without a link there is no navigation to wait for, and waiting would block the add button.
  const nextJoin = () => (joinUrl() ? { go: join } : undefined)

  function goClubRelease() {
    isGoClubDeclaration.value = false
    router.navigateTo(link('/pagesGame/dwClub/release', { gameId }))
  }

  /** A founder is invited to write a declaration instead. */
  function isDwClubJoin() {
    if (!isLogin.value) return join()
    void action.run(
      () => getFounderClubs(gameId),
      clubs => (clubs.length ? void (isGoClubDeclaration.value = true) : nextJoin()),
      {
        reads: true,
        failed(error) {
          processError(error)
          return nextJoin()
        },
      },
    )
  }

  function goDwclubRelease() {
    if (!isLoginGo()) return
    void action.run(
      async () => ((await passesGate()) ? getFounderClubs(gameId) : undefined),
      clubs => {
        if (clubs?.length) return { go: goClubRelease }
        if (clubs) void view.showToast('未检测到您的创始人身份')
      },
      { reads: true },
    )
  }

  return { isGoClubDeclaration, isDwClubJoin, goDwclubRelease, goClubRelease }
}
