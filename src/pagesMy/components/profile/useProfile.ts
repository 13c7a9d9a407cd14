import type { GamerBaseInfo } from '@/api/myInfo'
import { useIsShown } from '@/composables/useIsShown'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'

/** The user's own profile, loaded on every show of the page. */
export function useProfile(onLoaded: (profile?: GamerBaseInfo) => void) {
  const isShown = useIsShown(false)

  let pending = 0
  const profile = useResource(
    () => {
      pending++
      return http.get('/gamer/getGamerBaseInfoForMyInfoPage').finally(() => pending--)
    },
    { enabled: () => isShown.value, onLoaded },
  )

  /** Shows a saved change at once. */
  function patch(changes: Partial<GamerBaseInfo>) {
    if (profile.data) Object.assign(profile.data, changes)
    // A response that is still under way would bring the old value back.
    if (pending) void profile.refresh()
  }

  return { profile, patch }
}
