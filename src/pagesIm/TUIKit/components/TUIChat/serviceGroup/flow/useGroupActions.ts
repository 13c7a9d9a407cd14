import type { StdsrvRoleStatus, TipOff } from '@/api/stdsrvGroup'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { postOnce } from '@/utils/network/postOnce'
import { readError } from '@/utils/network/readError'
import { showFailure } from '@/utils/network/showFailure'
import { endTimeIn } from '@/utils/time/timeLeft'
import { view } from '@/utils/ui/viewUtil'
import type { GroupSession } from './groupSession'
import { readPreCheckError } from './preCheckError'
import { useLeaving } from './useLeaving'

const MENU_SCENES: Partial<Record<StdsrvRoleStatus, string>> = {
  DD_MATCH: 'DD_MATCH_CANCEL',
  DD_WAIT_START: 'DD_WAIT_START_CANCEL',
}

/** What the members of a service group can do, and the popup that each step leads to. */
export function useGroupActions(group: GroupSession) {
  const { imGroupId, action, getBizInfoForSession, open, report } = group
  const leaving = useLeaving(group)
  const tipOff = (): TipOff => ({ isTipOffQvp: report.isOn, tipOffReason: report.isOn ? report.reason : '' })

  /** The dialog closes as the request starts. */
  const confirmWith = (request: () => Promise<unknown>) =>
    action.run(() => {
      group.popup = undefined
      return request()
    }, getBizInfoForSession)

  /** The notice closes as the request starts. A failure brings it back at once, since the refresh may fail too. */
  function answerWith(request: () => Promise<unknown>) {
    const { notice } = group
    return action.run(
      () => {
        group.notice = undefined
        return request()
      },
      getBizInfoForSession,
      {
        failed(error) {
          showFailure(error)
          group.notice ??= notice
        },
      },
    )
  }

  /** The sheet stays open until the request has succeeded. One that was opened in its place stays. */
  function submitWith(request: () => Promise<unknown>, toast?: string) {
    const { popup } = group
    return action.run(request, () => {
      if (popup) group.close(popup.kind)
      if (toast) void view.showToast(toast)
      return getBizInfoForSession()
    })
  }

  function handlePreCheckError(failure: unknown) {
    const error = readPreCheckError(failure)
    if (error) open({ kind: 'refused', error })
    else showFailure(failure)
  }

  function openCancel(scene = (group.info && MENU_SCENES[group.info.roleStatus]) ?? '') {
    open({ kind: 'cancel', scene })
  }

  return {
    ...leaving,
    openCancel,
    cancelRequest: (scene: string) => ({ imGroupId, scene, ...(scene === 'DD_SRVING_ABNORMAL_CANCEL' && tipOff()) }),
    cancelSent() {
      group.notice = undefined
      group.showResult('cancel')
    },
    closeCancel() {
      if (group.popup?.kind !== 'cancel') return
      group.popup = undefined
      void getBizInfoForSession()
    },

    qvpStartService: () => confirmWith(() => http.post('/stdsrv/order/qvpStartService/:imGroupId', { imGroupId })),
    customerFinishOrderFun: () => confirmWith(() => postOnce('/stdsrv/order/finishOrder/:imGroupId', { imGroupId })),

    replaceQvpFront: () =>
      action.run(
        () => http.get('/stdsrv/order/changeQvpPreCheck/:imGroupId', { imGroupId }),
        ({ data: check }) => {
          if (!check) return
          if (!check.changeQvpRemainSec) return open({ kind: 'replace', check })
          open({ kind: 'cooldown', tips: check.changeQvpCdTips, endTime: endTimeIn(check.changeQvpRemainSec) })
        },
        { reads: true, failed: handlePreCheckError },
      ),
    replaceQvpFun: (changeGamerIdList: string[], changeReason?: string) =>
      submitWith(
        () => http.post('/stdsrv/order/changeQvp', { imGroupId, changeGamerIdList, changeReason }),
        '正在匹配新的vez',
      ),
    srvAbnormalFeedback: () =>
      action.run(
        () => http.get('/stdsrv/order/serviceAppealPreCheck/:imGroupId', { imGroupId }),
        () => open({ kind: 'appeal' }),
        { reads: true, failed: handlePreCheckError },
      ),
    serviceAppealFun: () => submitWith(() => http.post('/stdsrv/order/serviceAppeal/:imGroupId', { imGroupId })),
    callKfIntervene: () =>
      submitWith(() => http.post('/stdsrv/order/callKf/:imGroupId', { imGroupId }), '正在联系客服~'),

    customerErrorAppealCheck: () =>
      action.run(
        () => http.get('/stdsrv/order/reportCustomerAbnormalPreCheck/:imGroupId', { imGroupId }),
        ({ data: check }) => check && open({ kind: 'report', check }),
        { reads: true },
      ),
    customerErrorAppeal: () =>
      submitWith(async () => {
        const { data } = await http.post('/stdsrv/order/reportCustomerAbnormal/:imGroupId', { imGroupId })
        if (data) group.notice = { kind: 'waiting', endTime: endTimeIn(data) }
      }),
    userResponseFun: () => answerWith(() => http.post('/stdsrv/order/echoForAbnormal/:imGroupId', { imGroupId })),
    continueSrv: () =>
      answerWith(async () => {
        await http.post('/stdsrv/order/continueOrderForAbnormal', { imGroupId, ...tipOff() })
        Object.assign(report, { isOn: false, reason: '' })
      }),
    qvpExitSrv: () =>
      action.run(
        () => http.post('/stdsrv/order/qvpExitForAbnormal/:imGroupId', { imGroupId }),
        leaving.gamerLeaveGroupchatFun,
        {
          // "unauthorized": the gamer has been taken out already.
          failed: error =>
            readError(error).code === 'unauthorized' ? leaving.gamerLeaveGroupchatFun() : showFailure(error),
        },
      ),

    agreeCancelOrder: () => openCancel('DD_SRVING_KF_CANCEL'),
    notRefundRequestShow: () =>
      action.run(
        () => http.post('/stdsrv/order/rejectCancel/:imGroupId', { imGroupId }),
        () => {
          group.notice = undefined
          return getBizInfoForSession()
        },
      ),

    goSdtsrvOrderDetail() {
      const { orderInfo, groupMemberType } = group.info ?? {}
      if (!orderInfo) return
      router.navigateTo(
        link(groupMemberType === 'stdsrv_gamer' ? '/pagesStdsrvOrder/srv/detail' : '/pagesStdsrvOrder/user/detail', {
          orderId: orderInfo.orderId,
          orderRefundId: orderInfo.orderRefundId || undefined,
          isFromIM: 1,
        }),
      )
    },
    afterSalesAppeal: () =>
      router.navigateTo(link('/pagesStdsrvOrder/appeal', { orderId: group.info?.orderInfo?.orderId, imGroupId })),
  }
}

export type GroupActions = ReturnType<typeof useGroupActions>
