import type { BannerRecord } from '@/api/banner'
import { externalNewPv } from '@/utils/network/report'
import { router } from './routerUtil'

/** A banner was tapped: counts it, and goes where it leads. */
export function openBanner({ id, linkUrl }: BannerRecord) {
  void externalNewPv('_/banner', `bannerId=${id}`, 'O')
  router.navigateTo(linkUrl)
}
