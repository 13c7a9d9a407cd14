import { useTimeoutFn } from '@vueuse/core'
import { computed, reactive, ref } from 'vue'
import { isOnTop, usePage, whenOnTop } from '@shell/pages'
import { router } from '@/utils/navigation/routerUtil'
import type { IdentityStatus } from '../identity/useIdentityStatus'

export type Phase = 'preparing' | 'waiting'
export type Result = 'FINISH' | 'FAIL'

/** Follows a contract from its preparation through the signing mini program to the result. */
export function useEsignProgress({ status, getGamerIdentityStatus, onReply, onFailure }: IdentityStatus) {
  const page = usePage()
  const phase = ref<Phase>()
  /** The result shown in the popup. Later responses don't change it. */
  const result = ref<Result>()
  /** The mini program has been launched for this wait. */
  let isGoEsign = false

  const maySign = computed(() => status.data?.isQvp && status.data.gamerType === 'GR' && !status.data.isDisableSign)
  const esignInfo = computed(() => (maySign.value ? status.data?.esignInfo : undefined))

  // A hidden page asks nothing; its next show does.
  const check = () => isOnTop(page) && getGamerIdentityStatus()
  const firstCheck = useTimeoutFn(check, 1000, { immediate: false })
  const nextCheck = useTimeoutFn(check, 3000, { immediate: false })
  const launch = useTimeoutFn(() => whenOnTop(page, goEsign), 1500, { immediate: false })

  function goEsign() {
    const { esignUrl, essAppId, essOriAppId } = esignInfo.value ?? {}
    if (phase.value !== 'waiting' || !esignUrl || isGoEsign) return
    isGoEsign = true
    router.goOtherXcx(esignUrl, essAppId, essOriAppId)
  }

  function enterWait() {
    if (esignInfo.value?.esignStatus !== 'PENDING' || !esignInfo.value.esignUrl) return false
    phase.value = 'waiting'
    launch.start()
    return true
  }

  function closeLoading() {
    for (const timer of [firstCheck, nextCheck, launch]) timer.stop()
    isGoEsign = false
    phase.value = undefined
  }

  function keepAsking() {
    if (phase.value) nextCheck.start()
  }
  function showResult(outcome: Result) {
    closeLoading()
    result.value = outcome
  }

  onFailure(keepAsking)
  onReply(() => {
    const esignStatus = esignInfo.value?.esignStatus
    if (!maySign.value) closeLoading()
    else if (esignStatus === 'INIT') phase.value = 'preparing'
    else if (phase.value && (esignStatus === 'FINISH' || esignStatus === 'FAIL')) showResult(esignStatus)
    // The contract is gone unsigned: the response that said "FAIL" was lost, or went to another tab.
    else if (phase.value === 'waiting' && (esignStatus === 'INIT_START' || esignStatus === 'NEED_RESIGN'))
      showResult('FAIL')
    else if (phase.value === 'preparing') enterWait()
    keepAsking()
  })

  return reactive({
    phase,
    result,
    esignInfo,
    closeLoading,
    /** The server has begun to prepare a contract. */
    showPreparing() {
      phase.value = 'preparing'
      firstCheck.start()
    },
    waitEsignResult() {
      if (enterWait()) getGamerIdentityStatus()
    },
  })
}

export type EsignProgress = ReturnType<typeof useEsignProgress>
