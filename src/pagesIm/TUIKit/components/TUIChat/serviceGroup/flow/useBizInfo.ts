import { useEventListener } from '@vueuse/core'
import { onScopeDispose, ref, shallowRef } from 'vue'
import { onShow } from '@shell/pages'
import type { StdsrvBizInfo } from '@/api/stdsrvGroup'
import { http } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'
import { processError } from '@/utils/network/processError'
import { readError } from '@/utils/network/readError'
import { useHeartbeat } from './useHeartbeat'

interface Listeners {
  onRead: (info: StdsrvBizInfo) => void
  onHeartbeat: () => void
  /** The group is gone, or the viewer is no longer in it. */
  onDeleted: () => void
}

/** A mark is a number, or a date as text, which sorts by itself. */
function isNewer(mark: string, before: string) {
  const [now, then] = [Number(mark), Number(before)]
  return Number.isNaN(now - then) ? String(mark) > String(before) : now > then
}

const QUIET = { showToast: false }
const isDeleted = (error: unknown) => readError(error).code === 'stdsrv.im.deleted'

/** A service group's business information, kept in step with the server by its update mark. */
export function useBizInfo(imGroupId: string, { onRead, onHeartbeat, onDeleted }: Listeners) {
  const info = shallowRef<StdsrvBizInfo>()
  /** The last request failed; the next heartbeat retries it. */
  const isStale = ref(false)
  let lastUpdateMark = ''
  let hasEnded = false

  const requestInfo = latest(() => http.get('/stdsrv/order/getBizInfoForSession/:imGroupId', { imGroupId }, QUIET))
  const requestMark = latest(({ groupMemberType }: StdsrvBizInfo) =>
    groupMemberType === 'stdsrv_customer'
      ? http.get('/stdsrv/order/heart/:imGroupId', { imGroupId }, QUIET)
      : http.get('/stdsrv/order/getLastUpdate/:imGroupId', { imGroupId }, QUIET),
  )
  const heartbeat = useHeartbeat(sessionHeartbeat)

  /** Whoever awaits a superseded request goes on when the newest one has settled, or the component is gone. */
  const waiting: (() => void)[] = []
  const release = () => waiting.splice(0).forEach(resolve => resolve())
  onScopeDispose(release)

  /** Never rejects. */
  const getBizInfoForSession = () =>
    new Promise<void>(resolve => {
      waiting.push(resolve)
      void requestInfo()
        .then(({ data }) => apply(data), fail)
        .finally(release)
    })

  function apply(data?: StdsrvBizInfo) {
    isStale.value = !data
    hasEnded = false
    if (data) {
      info.value = { ...data, operateList: data.operateList ?? [], memberList: data.memberList ?? [] }
      lastUpdateMark = data.lastUpdateStr
      onRead(info.value)
    }
    heartbeat.start({ immediate: !!data })
  }

  function fail(error: unknown) {
    if (isDeleted(error)) {
      end()
      return onDeleted()
    }
    processError(error, !isStale.value)
    isStale.value = true
    heartbeat.start({ immediate: false })
  }

  /** Reads again if the server's mark is newer than what has been read or asked for. */
  function onMark(mark: string | undefined) {
    if (!lastUpdateMark || !mark || !isNewer(mark, lastUpdateMark)) return
    lastUpdateMark = mark
    void getBizInfoForSession()
  }

  const isFinished = () => info.value?.roleStatus === 'DD_FINISH'

  async function sessionHeartbeat() {
    if (isStale.value) await getBizInfoForSession()
    if (!info.value || hasEnded || isFinished()) return
    try {
      const { data } = await requestMark(info.value)
      onHeartbeat()
      onMark(data)
    } catch (error) {
      // The push that says so only reaches a page that is on top.
      if (isDeleted(error)) fail(error)
    }
  }

  /** Stops polling and drops the requests in flight. */
  function end() {
    hasEnded = true
    requestInfo.drop()
    requestMark.drop()
    release()
    heartbeat.stop()
  }

  void getBizInfoForSession()
  onShow(() => {
    if (hasEnded) return
    if (isFinished()) void getBizInfoForSession()
    else if (info.value || isStale.value) heartbeat.start()
  })
  // A notice may have come meanwhile, and its deadline doesn't wait for the next heartbeat.
  useEventListener('online', () => hasEnded || getBizInfoForSession())

  return { info, isStale, getBizInfoForSession, onMark, end }
}
