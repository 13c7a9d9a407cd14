import { topPage } from '@shell/pages'
import { storage } from '@shell/storage'
import { constants, storeKeys } from '@/config/constants'
import { router } from './routerUtil'

/** Where to go after a login or a binding. Addresses are kept as they were opened. */
export const loginRedirectUtil = {
  saveSourceUrl(url?: string) { if (url) storage.set(storeKeys.LOGIN_REDIRECT, url) },
  saveCurrentPage() { loginRedirectUtil.saveSourceUrl(topPage()?.url) },
  /** Returns to the page that asked for the login; false when none did. */
  redirectUrl(): boolean {
    const url = storage.get<string>(storeKeys.LOGIN_REDIRECT)
    if (!url || url === constants.loginUrl) return false
    storage.remove(storeKeys.LOGIN_REDIRECT)
    router.clearTo(url)
    return true
  },
  redirectUrlByBind(): boolean {
    const url = storage.get<string>(storeKeys.BIND_REDIRECT)
    if (!url) return false
    storage.remove(storeKeys.BIND_REDIRECT)
    router.redirectTo(url)
    return true
  },
  clear: () => storage.remove(storeKeys.LOGIN_REDIRECT),
}
