import type { ActivityRecord } from '@/api/activity'
import { externalNewPv } from '@/utils/network/report'
import { router } from './routerUtil'

const DETAIL = '/pagesNews/activityDetail'

/** Opens an activity's article, or reports the view and follows its link. */
export function openActivity({
  activityId: id,
  activityType,
  content,
}: Pick<ActivityRecord, 'activityId' | 'activityType' | 'content'>) {
  if (activityType === 'TEXT') router.navigateToWithParams(DETAIL, { id })
  if (activityType !== 'URL') return
  void externalNewPv(DETAIL, `id=${encodeURIComponent(id)}`)
  router.navigateTo(content)
}
