import type { BannerRecord } from '@/api/banner'
import { externalNewPv } from '@/utils/network/report'
import { router } from './routerUtil'

/** Reports a banner tap and follows its link. */
export function openBanner({ id, linkUrl }: BannerRecord) {
  void externalNewPv('_/banner', `bannerId=${id}`, 'O')
  router.navigateTo(linkUrl)
}
