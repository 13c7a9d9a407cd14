import { computed, ref, watch } from 'vue'
import { view } from '@/utils/ui/viewUtil'
import { useResource } from './useResource'

/** Why a typed amount is invalid, and whether the field is cleared. */
export interface AmountFault {
  message: string
  clears: boolean
}

const DEFAULT_QUICKS = [1, 5, 10]

/** An amount of coins: one of the server's quick amounts or a typed one, never both. */
export function useAmountChoice(
  fetchQuicks: () => Promise<{ data?: number[] | null }>,
  faultOf: (text: string) => AmountFault | undefined,
) {
  const offered = useResource(fetchQuicks)
  const quicks = computed(() => offered.data ?? DEFAULT_QUICKS)
  const tapped = ref<number>()
  /** A tile that the server's list has replaced is no longer chosen. */
  const selected = computed(() => quicks.value.find(amount => amount === tapped.value))
  const custom = ref('')

  function onSelect(amount: number) {
    tapped.value = amount === selected.value ? undefined : amount
    custom.value = ''
  }

  watch(custom, text => {
    if (text) tapped.value = undefined
  })

  /** Shows what is wrong with the typed amount, if anything. */
  function refuseCustom(): boolean {
    const fault = custom.value ? faultOf(custom.value) : undefined
    if (fault?.clears) custom.value = ''
    if (fault) void view.showToast(fault.message)
    return !!fault
  }

  /** Undefined, after a toast, if there is no valid amount. `missing` is the toast when none was given. */
  function readAmount(missing: string): number | undefined {
    if (refuseCustom()) return undefined
    const amount = custom.value ? Number(custom.value) : selected.value
    if (!amount) void view.showToast(missing)
    return amount || undefined
  }

  return { quicks, selected, custom, onSelect, onCustomInputBlur: refuseCustom, readAmount }
}
