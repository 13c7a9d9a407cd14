import type { GamerBaseInfo } from '@/api/myInfo'
import { useIsShown } from '@/composables/useIsShown'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'

/** The user's own profile, loaded on every show of the page. */
export function useProfile(onLoaded: (profile?: GamerBaseInfo) => void) {
  const isShown = useIsShown(false)
  const profile = useResource(() => http.get('/gamer/getGamerBaseInfoForMyInfoPage'), {
    enabled: () => isShown.value,
    onLoaded,
  })
  return { profile, patch: profile.patch }
}
