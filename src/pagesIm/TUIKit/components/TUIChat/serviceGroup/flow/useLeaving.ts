import { promiseTimeout } from '@vueuse/core'
import { onBackPress } from '@shell/pages'
import { useAction } from '@/composables/useAction'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { requestIm } from '../../conversation/requestIm'
import type { GroupSession } from './groupSession'

const CHECK_TIMEOUT = 3000
const CALLING_STAFF = '正在呼叫客服响应中，若现在离开群聊，在回来之前，将暂停呼叫客服'
const SEEKING_GAMER = '正在积极寻找合适的vez中，若现在离开群聊，在下次回来之前，将暂停匹配vez'

/** The ways out of a service group. Each moves once, however often it is tapped. */
export function useLeaving(group: GroupSession) {
  const move = useAction()
  const leave = (go: () => void) =>
    move.run(
      async () => {},
      () => ({ go }),
    )

  const checkSoleMemberLeave = () =>
    Promise.race([
      requestIm('getGroupProfile', group.imGroupId).then(
        ({ memberCount }) => memberCount === 1,
        () => false,
      ),
      promiseTimeout(CHECK_TIMEOUT).then(() => false),
    ])

  // Nobody is sought for a consultation while its customer is away.
  onBackPress(function customBack() {
    const { info } = group
    if (info?.groupType !== 'stdsrv_consulting' || info.isMute) return false
    void move.run(
      checkSoleMemberLeave,
      isAlone =>
        isAlone
          ? group.open({ kind: 'exitPrompt', text: info.bizType === 'KF' ? CALLING_STAFF : SEEKING_GAMER })
          : { go: router.goBack },
      { reads: true },
    )
    return true
  })

  const leaveForGood = (go: () => void) =>
    leave(() => {
      group.popup = group.notice = undefined
      group.deleteConversation()
      go()
    })

  return {
    goBack: () => leave(router.goBack),
    gamerLeaveGroupchatFun: () => leaveForGood(router.goBack),
    generalTipCancelFun: () => leaveForGood(() => router.clearTo(link('/pagesMy/acceptOrderSet/acceptOrderSet'))),
  }
}
