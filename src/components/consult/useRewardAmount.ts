import { ref } from 'vue'
import { money } from '@/utils/money'
import { view } from '@/utils/ui/viewUtil'

const AMOUNT = /^\d+(\.\d{1,2})?$/
const [MIN, MAX] = [1, 99]

/** The amount of a tip: one of the quick amounts or a typed one, never both. The limits hold for typed amounts only. */
export function useRewardAmount() {
  const selected = ref<number>()
  const custom = ref('')

  function refuse(reason: string) {
    void view.showToast(reason)
    return undefined
  }

  function onSelect(value: number) {
    selected.value = selected.value === value ? undefined : value
    custom.value = ''
  }

  function onCustomInput() {
    if (custom.value) selected.value = undefined
  }

  function readCustom() {
    if (!AMOUNT.test(custom.value)) {
      custom.value = ''
      return refuse('请输入正确金额')
    }
    const amount = money(custom.value)
    return amount.lt(MIN) ? refuse(`打赏最低金额：${MIN}V币`) : amount
  }

  function onCustomInputBlur() {
    if (custom.value) readCustom()
  }

  /** Undefined, after a toast, if there is no valid amount. */
  function checkAmount(): number | undefined {
    if (!custom.value) return selected.value ?? refuse('请选择或输入打赏金额')
    const amount = readCustom()
    return amount?.gt(MAX) ? refuse(`最多可打赏${MAX}V币`) : amount?.toNumber()
  }

  return { selected, custom, onSelect, onCustomInput, onCustomInputBlur, checkAmount }
}
