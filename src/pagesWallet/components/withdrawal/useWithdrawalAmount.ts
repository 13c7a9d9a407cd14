import { computed, reactive, ref, shallowRef, watch } from 'vue'
import type { WithdrawalCalc } from '@/api/withdrawal'
import { parseAmount } from '@/utils/money'
import { http } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'
import { processError } from '@/utils/network/processError'
import { isRefusal, readError } from '@/utils/network/readError'
import { tool } from '@/utils/tool'

const MINIMUM = 100
const TYPING_PAUSE = 300

/** The typed amount and the server's estimate for it. `withdrawalAmount` is the most that can be withdrawn. */
export function useWithdrawalAmount(withdrawalAmount: () => string | undefined) {
  const inputValue = ref('')
  /** Only ever that of the present text. */
  const taxInfo = shallowRef<WithdrawalCalc>()
  const refuseWithdrawalMsg = ref('')
  /** The calculation got no answer, so the same amount is worth another try. */
  const canRetry = ref(false)
  const calculate = latest((amount: string) => http.post('/withdraw/calc', { amount }, { showToast: false }))

  function refuse(message = '', retry = false) {
    refuseWithdrawalMsg.value = message
    canRetry.value = retry
  }

  async function estimate() {
    // Nothing, or "100.", is still being typed.
    if (!tool.isPrice(inputValue.value))
      return refuse(/^(\d+\.)?$/.test(inputValue.value) ? '' : '请输入正确金额，最多两位小数')
    try {
      taxInfo.value = (await calculate(inputValue.value)).data ?? undefined
      if (taxInfo.value) refuse()
      else refuse('税金计算失败', true)
    } catch (failure) {
      refuse(readError(failure).message, !isRefusal(failure))
      processError(failure, false)
    }
  }

  watch(
    inputValue,
    function amountInput(_text, _before, onCleanup) {
      taxInfo.value = undefined
      calculate.drop()
      const timer = setTimeout(() => void estimate(), TYPING_PAUSE)
      onCleanup(() => clearTimeout(timer))
    },
    { flush: 'sync' },
  )

  const amount = computed(() => parseAmount(inputValue.value))
  const reachesMinimum = computed(() => Boolean(amount.value?.gte(MINIMUM)))
  const isAmountValid = computed(() => reachesMinimum.value && amount.value!.lte(withdrawalAmount() || 0))
  const canWithdrawal = computed(() => Boolean(taxInfo.value))

  return reactive({
    inputValue,
    taxInfo,
    refuseWithdrawalMsg,
    canRetry,
    estimate,
    reachesMinimum,
    isAccepted: computed(() => canWithdrawal.value && isAmountValid.value),
  })
}

export type WithdrawalAmount = ReturnType<typeof useWithdrawalAmount>
