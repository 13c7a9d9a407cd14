import { ref } from 'vue'
import type { GroupJoinApply } from '@/api/group'
import type { ServiceNotify } from '@/api/inbox'
import { useAction } from '@/composables/useAction'
import { useIsShown } from '@/composables/useIsShown'
import { useResource } from '@/composables/useResource'
import { imUtil } from '@/utils/chat/imUtil'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import { lowerPoints } from './unreadPoints'

/** The unread counts, and what a tap on a system notification does. */
export function useNotifications() {
  const isShown = useIsShown()
  const points = useResource(() => http.get('/notify/getMyServiceUnReadNotify'), { enabled: () => isShown.value })
  /** The join request that is open for a decision. */
  const popupData = ref<GroupJoinApply>()
  const action = useAction()

  function markRead(notify: ServiceNotify) {
    http.get('/notify/isRead/:notifyId', { notifyId: notify.notifyId }).catch(() => {}) // the client toasts a refusal
    if (!notify.isNotify && points.data) lowerPoints(points.data, notify.notifyType)
    notify.isNotify = true
  }

  const openJoinRequest = (customId: string) =>
    action.run(
      () => http.get('/group/getGroupJoinApplyForNotify/:customId', { customId }),
      ({ data }) => void (popupData.value = data),
    )

  const openGroup = (imRoomId: string) =>
    action.run(
      () => http.get('/group/isMemberOfGroupByImRoomId/:imRoomId', { imRoomId }),
      ({ data: isMember }) =>
        isMember ? { go: () => imUtil.openChatGroup(imRoomId) } : void view.showToast('你已不在群聊~'),
    )

  function goPath(notify: ServiceNotify) {
    markRead(notify)
    const { notifyType, url, customId = '' } = notify
    if (notifyType === 'group' && url === 'apply_join_group') void openJoinRequest(customId)
    else if (notifyType === 'group' && url === 'apply_join_group_pass') void openGroup(customId)
    else if (url?.includes('pages')) router.navigateTo(url)
  }

  return { points, popupData, goPath }
}
