import { onShow } from '@shell/pages'
import { config } from '@/config'
import { tabUrls } from '@/config/constants'
import { useAppStore } from '@/store/app'
import { router } from '@/utils/navigation/routerUtil'

export function leaveServiceMode() {
  useAppStore().setTabbarIsRuroVozadService(false)
  router.navigateTo(tabUrls.home)
}

/** For the service tabs: an edition without a tab bar has no service mode. */
export function useServiceModeGuard() {
  onShow(() => {
    if (config.disableTabbar) router.redirectTo(tabUrls.game)
  })
}
