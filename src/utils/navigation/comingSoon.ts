import { readUrl } from '@shell/address'
import { interceptNavigation } from '@shell/pages'
import { comingSoon } from '@/app.config'
import { view } from '@/utils/ui/viewUtil'

const isComingSoon = (path: string) =>
  path.startsWith(comingSoon.folder) || comingSoon.pages.some(page => page === path)

export const showComingSoon = () => void view.showToast('功能开发中,敬请期待')

/** Keeps the user where they are when a link leads to a page that isn't there yet. The login guard comes first. */
export function installComingSoon() {
  interceptNavigation({
    before(_move, url) {
      if (!url || !isComingSoon(readUrl(url).path)) return true
      showComingSoon()
      return false
    },
  })
}
