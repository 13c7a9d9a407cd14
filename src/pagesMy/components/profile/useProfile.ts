import type { GamerBaseInfo } from '@/api/myInfo'
import { provideChanges } from '@/composables/useAction'
import { useBusEvent } from '@/composables/useBusEvent'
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
  provideChanges(profile.refresh)
  useBusEvent('action:late', () => void profile.refresh())
  return { profile, patch: profile.patch }
}
