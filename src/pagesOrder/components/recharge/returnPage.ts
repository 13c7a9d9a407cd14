import { stack } from '@shell/pages'
import { storage } from '@shell/storage'
import { storeKeys } from '@/config/constants'
import { router } from '@/utils/navigation/routerUtil'

/** The way back to the page that asked for the recharge, if one did. Taken from storage, so no later visit finds it. */
export function takeReturnPage() {
  const url = storage.get<string>(storeKeys.RECHARGE_REDIRECT)
  storage.remove(storeKeys.RECHARGE_REDIRECT)
  if (!url) return undefined
  // A relaunch would lose what was typed there.
  return () => (stack.at(-2)?.url === url ? router.goBack() : router.clearTo(url))
}
