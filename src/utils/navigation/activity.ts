import { useThrottleFn } from '@vueuse/core'
import type { ActivityRecord } from '@/api/activity'
import type { PagePath } from '@/app.config'
import { externalNewPv } from '@/utils/network/report'
import { DOUBLE_TAP } from '@/utils/ui/doubleTap'
import { link } from '@/utils/navigation/link'
import { router } from './routerUtil'

type Activity = Pick<ActivityRecord, 'activityId' | 'activityType' | 'content'>

/** Opens an activity's article on the page `detail`, or reports the view and follows its link; once for a double tap. */
export const openActivity = useThrottleFn(
  ({ activityId: id, activityType, content }: Activity, detail: PagePath = '/pagesNews/activityDetail') => {
    if (activityType === 'TEXT') router.navigateTo(link(detail, { id }))
    if (activityType !== 'URL') return
    void externalNewPv(detail, `id=${encodeURIComponent(id)}`)
    router.navigateTo(content)
  },
  DOUBLE_TAP,
)
