import { ref } from 'vue'
import type { GroupJoinApply } from '@/api/group'
import type { ServiceNotify } from '@/api/inbox'
import { useAction, type Handler } from '@/composables/useAction'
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
  /** Call when the list has loaded: the network is back. */
  function retryPoints() {
    if (points.error) void points.refresh()
  }

  /** The join request that is open for a decision. */
  const popupData = ref<GroupJoinApply>()
  const action = useAction()
  let lastTapped: string | undefined

  function markRead(notify: ServiceNotify) {
    http.get('/notify/isRead/:notifyId', { notifyId: notify.notifyId }).catch(() => {}) // the client toasts a refusal
    if (!notify.isNotify) points.patch(lowerPoints(points.data ?? {}, notify.notifyType))
    notify.isNotify = true
  }

  function goPath(notify: ServiceNotify) {
    const { notifyId, notifyType, url, customId = '' } = notify
    lastTapped = notifyId
    markRead(notify)

    /** A slow response opens nothing once the user has tapped another card or left the page. */
    const lookUp = <Result>(request: () => Promise<Result>, open: Handler<Result>) =>
      void action.run(request, result => (lastTapped === notifyId && isShown.value ? open(result) : undefined), {
        key: notifyId,
        reads: true,
      })

    if (notifyType === 'group' && url === 'apply_join_group')
      lookUp(
        () => http.get('/group/getGroupJoinApplyForNotify/:customId', { customId }),
        ({ data }) => void (popupData.value = data),
      )
    else if (notifyType === 'group' && url === 'apply_join_group_pass')
      lookUp(
        () => http.get('/group/isMemberOfGroupByImRoomId/:imRoomId', { imRoomId: customId }),
        ({ data: isMember }) =>
          isMember ? { go: () => imUtil.openChatGroup(customId) } : void view.showToast('你已不在群聊~'),
      )
    else if (url?.includes('pages')) router.navigateTo(url)
  }

  return { points, retryPoints, popupData, goPath }
}
