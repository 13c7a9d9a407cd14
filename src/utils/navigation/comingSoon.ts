import { readUrl } from '@shell/address'
import { interceptNavigation } from '@shell/pages'
import { comingSoon } from '@/app.config'
import { router } from '@/utils/navigation/routerUtil'
import { view } from '@/utils/ui/viewUtil'

const isComingSoon = (path: string) =>
  path.startsWith(comingSoon.folder) || comingSoon.pages.some(page => page === path)

export const showComingSoon = () => void view.showToast('功能开发中,敬请期待')

/**
 * Keeps the user where they are when a link leads to a page that isn't there yet. The login guard comes first; the login
 * that it asked for, whose pages are done with, ends at home.
 */
export function installComingSoon() {
  interceptNavigation({
    before(move, url) {
      if (!url || !isComingSoon(readUrl(url).path)) return true
      showComingSoon()
      if (move === 'reLaunch') router.goHome()
      return false
    },
  })
}
