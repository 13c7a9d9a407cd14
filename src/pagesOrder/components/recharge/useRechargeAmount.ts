import { useTimeoutFn } from '@vueuse/core'
import { computed, reactive, ref, shallowRef } from 'vue'
import type { CoinPack } from '@/api/recharge'
import { useResource } from '@/composables/useResource'
import { money } from '@/utils/money'
import { http } from '@/utils/network/http'
import { tool } from '@/utils/tool'
import { view } from '@/utils/ui/viewUtil'

const MAX_YUAN = 100_000_000
const TYPING_PAUSE = 300

/** What is on sale, and what the user is about to buy: a pack, or a typed amount. */
export function useRechargeAmount() {
  const pack = shallowRef<CoinPack>()
  /** The text in the field, and that text once it has been accepted. */
  const text = ref('')
  const accepted = ref('')
  /** The yuan to pay. */
  const amount = ref('')

  const offer = useResource(() => http.get('/vgold/getRechargeProduct'), {
    onLoaded(data) {
      const first = data?.rechargeProduct?.[0]
      if (first && !text.value) choose(first)
    },
  })
  const ratio = computed(() => offer.data?.rechargeRatio || 1)
  const minimum = computed(() => offer.data?.minRechargeAmount || 1)
  const coins = computed(() => (Number(accepted.value) ? money(accepted.value).times(ratio.value).toFixed(2) : ''))
  /** The prices haven't loaded, and none was typed. */
  const isUnpriced = computed(
    () => !amount.value && !text.value && (offer.state === 'loading' || offer.state === 'failed'),
  )
  const typing = useTimeoutFn(judge, TYPING_PAUSE, { immediate: false })

  function refuse(reason: string) {
    void view.showToast(reason)
    return false
  }

  function clearText() {
    typing.stop()
    text.value = accepted.value = ''
    if (!pack.value) amount.value = ''
  }

  function choose(chosen: CoinPack) {
    clearText()
    pack.value = chosen
    amount.value = String(chosen.rmbAmount)
  }

  function judge() {
    typing.stop()
    if (text.value && !tool.isPrice(text.value)) {
      text.value = accepted.value = amount.value = ''
      return refuse('请输入正确金额')
    }
    if (Number(text.value) > MAX_YUAN) return refuse('充值金额不得大于1亿元')
    amount.value = accepted.value = text.value
    if (text.value) pack.value = undefined
    return true
  }

  /** Brings the amount up to date with the field. False if its text was refused. */
  const settle = () => (text.value || typing.isPending.value ? judge() : true)

  /** Whether the amount can be paid; if not, says why. */
  function isPayable() {
    if (amount.value && !tool.isPrice(amount.value)) {
      amount.value = ''
      return refuse('请输入正确金额')
    }
    return money(amount.value || 0).gte(minimum.value) || refuse(`充值金额不得少于${minimum.value}元`)
  }

  return reactive({
    offer,
    ratio,
    pack,
    text,
    amount,
    coins,
    isUnpriced,
    choose,
    focus: () => (amount.value = ''),
    type(typed: string) {
      text.value = typed
      typing.start()
    },
    settle,
    clearText,
    isPayable,
  })
}

export type RechargeAmount = ReturnType<typeof useRechargeAmount>
