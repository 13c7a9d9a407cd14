import { useThrottleFn } from '@vueuse/core'
import type { Daynews } from '@/api/daynews'
import { http } from '@/utils/network/http'
import { DOUBLE_TAP } from '@/utils/ui/doubleTap'
import { link } from './link'
import { router } from './routerUtil'

/** Opens a news item, and counts the view meanwhile; once for a double tap. */
export const openNews = useThrottleFn((news: Daynews) => {
  const { daynewsId, contentLink } = news
  http.get('/daynews/daynewPv/:daynewsId', { daynewsId }, { showToast: false }).then(
    () => {
      news.browseNum = Number(news.browseNum ?? 0) + 1
    },
    () => {
      /* an uncounted view is no reason to stay */
    },
  )
  router.navigateTo(contentLink || link('/pagesNews/dailyDetail', { daynewsId }))
}, DOUBLE_TAP)
