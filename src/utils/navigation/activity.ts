import type { ActivityRecord } from '@/api/activity'
import type { PagePath } from '@/app.config'
import { externalNewPv } from '@/utils/network/report'
import { router } from './routerUtil'

/** Opens an activity's article on the page `detail`, or reports the view and follows its link. */
export function openActivity(
  { activityId: id, activityType, content }: Pick<ActivityRecord, 'activityId' | 'activityType' | 'content'>,
  detail: PagePath = '/pagesNews/activityDetail',
) {
  if (activityType === 'TEXT') router.navigateToWithParams(detail, { id })
  if (activityType !== 'URL') return
  void externalNewPv(detail, `id=${encodeURIComponent(id)}`)
  router.navigateTo(content)
}
