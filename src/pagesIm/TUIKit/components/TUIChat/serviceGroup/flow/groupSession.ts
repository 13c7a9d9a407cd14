import { useTimeoutFn } from '@vueuse/core'
import { inject, provide, reactive, shallowRef, watch, type InjectionKey } from 'vue'
import type { ChatMessage } from '@/api/chat'
import type { StdsrvSessionPush } from '@/api/push'
import type { StdsrvBizInfo } from '@/api/stdsrvGroup'
import { isBusinessID } from '@/components/chat/model/message'
import { closeWhenOutdated } from '@/components/order/useOpenOrder'
import { provideChanges, useAction } from '@/composables/useAction'
import { useCountdown } from '@/composables/useCountdown'
import { useAppStore } from '@/store/app'
import { updateMarkOf } from '@/utils/chat/groupMark'
import { imUtil } from '@/utils/chat/imUtil'
import { useImEvent } from '../../conversation/useImEvent'
import {
  GROUP_ENDED,
  isRemovalNotice,
  noticeAfterRefresh,
  noticeOfPush,
  popupFits,
  popupOfQuery,
  type GroupNotice,
  type GroupPopup,
} from './popups'
import { useBizInfo } from './useBizInfo'

interface Options {
  /** The page's query: "start" or "finish" opens its popup once. */
  type?: string
  onHeartbeat?: () => void
}

/** Leaves the server time to notice that a deadline has passed. */
const DEADLINE_GRACE = 1000

/** The state of an open service group: what the server says about it, and which popup is due. */
export function createGroupSession(imGroupId: string, { type, onHeartbeat = () => {} }: Options = {}) {
  const store = useAppStore()
  const conversationID = `GROUP${imGroupId}`
  const popup = shallowRef<GroupPopup>()
  const notice = shallowRef<GroupNotice>()
  const deleteConversation = () => imUtil.deleteConversation(conversationID, false)

  const { info, isStale, getBizInfoForSession, onMark, end } = useBizInfo(imGroupId, {
    onRead,
    onHeartbeat,
    onDeleted: () => show({ kind: 'mustLeave', text: GROUP_ENDED }),
  })

  function onRead(read: StdsrvBizInfo) {
    notice.value = noticeAfterRefresh(read, notice.value)
    if (read.actionableNotifyInfo?.hasActionableNotify) return
    popup.value = popupOfQuery(type, read) ?? popup.value
    type = undefined
  }

  closeWhenOutdated(
    () => info.value,
    read => !popup.value || popupFits(popup.value, read),
    () => (popup.value = undefined),
  )

  function show(next: GroupNotice) {
    notice.value = next
    if (!isRemovalNotice(next)) return
    end()
    popup.value = undefined
    if (next.kind === 'mustLeave') deleteConversation()
  }

  function onPush(push: StdsrvSessionPush) {
    const next = noticeOfPush(push)
    if (next) return show(next)
    const isOutdated = notice.value?.kind === 'refund' || isRemovalNotice(notice.value)
    if (isOutdated) notice.value = undefined
    // The refresh brings a closed notice back if it still applies.
    if (isOutdated || push.businessID === 'stdsrv_action_wait_echo') void getBizInfoForSession()
  }
  watch(
    () => store.conversationPush,
    (push, previous) => {
      if (push?.imGroupId !== imGroupId) return
      if (previous?.imGroupId !== imGroupId || previous.businessID !== push.businessID) onPush(push)
    },
    { flush: 'sync' },
  )

  function onGroupMessage(message: ChatMessage) {
    if (message.conversationID !== conversationID) return
    onMark(updateMarkOf(message))
    const isWaiting = notice.value?.kind === 'waiting' || notice.value?.kind === 'unanswered'
    if (isWaiting && isBusinessID(message, 'stdsrv_action_echo')) notice.value = { kind: 'answered' }
  }
  useImEvent('onMessageReceived', messages => messages.forEach(onGroupMessage))

  const readSoon = useTimeoutFn(getBizInfoForSession, DEADLINE_GRACE, { immediate: false })
  const noticeSeconds = useCountdown(
    () => (notice.value && 'endTime' in notice.value ? notice.value.endTime : undefined),
    () => {
      if (notice.value?.kind === 'waiting') notice.value = { kind: 'unanswered' }
      if (notice.value?.kind !== 'respond') return
      notice.value = undefined
      readSoon.start()
    },
  )

  return reactive({
    imGroupId,
    info,
    isStale,
    popup,
    notice,
    /** What is left of the notice's deadline. */
    noticeSeconds,
    /** The customer's report of a gamer who claimed to get no response. */
    report: { isOn: false, reason: '' },
    /** Shared by all requests of the group, so that they exclude each other. */
    action: useAction({ changes: getBizInfoForSession }),
    getBizInfoForSession,
    deleteConversation,
    open: (next: GroupPopup) => void (popup.value = next),
    /** The order has taken what this popup asked for; unless it was closed meanwhile, it goes on to its result. */
    showResult(kind: 'review' | 'cancel') {
      if (popup.value?.kind === kind) popup.value = { ...popup.value, isSent: true }
    },
    /** Closes this kind of popup, unless another has taken its place. */
    close(kind: GroupPopup['kind']) {
      if (popup.value?.kind === kind) popup.value = undefined
    },
  })
}

/** Don't destructure it. */
export type GroupSession = ReturnType<typeof createGroupSession>

const key: InjectionKey<GroupSession> = Symbol('groupSession')

export function provideGroupSession(group: GroupSession) {
  provide(key, group)
  provideChanges(group.getBizInfoForSession)
}

export function useGroupSession(): GroupSession {
  const group = inject(key)
  if (!group) throw new Error('useGroupSession works inside a service group only')
  return group
}
