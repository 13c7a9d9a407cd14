import { computed, reactive, ref, watch } from 'vue'
import { useResource } from '@/composables/useResource'

export const OTHER_REASON = '其他'

export type LoadReasons = () => Promise<{ data?: string[] | null }>

/**
 * A choice among the server's reasons and "其他", for `ReasonList`. The list is read at once, and again at each opening
 * for as long as it is empty.
 */
export function useReasonChoice(load: LoadReasons, isOpen: () => boolean) {
  const list = useResource(load)
  const reasons = computed(() => (Array.isArray(list.data) ? list.data : []))
  watch(isOpen, open => {
    if (open && !reasons.value.length && list.state !== 'loading') void list.reload()
  })

  const options = computed(() => [...new Set([...reasons.value, OTHER_REASON])])
  const chosen = ref<string>()
  const selected = computed(() => chosen.value ?? (list.state === 'loading' ? undefined : options.value[0]))
  const isOther = computed(() => selected.value === OTHER_REASON)
  const otherReason = ref('')

  return reactive({
    list,
    options,
    /** The first option until another is chosen; none while the list loads. */
    selected,
    isOther,
    otherReason,
    /** What was typed for "其他" if that isn't blank, else the selected option. */
    reason: computed(() => (isOther.value && otherReason.value.trim()) || selected.value),
    select: (option: string) => void (chosen.value = option),
    type: (text: string) => void (otherReason.value = text),
  })
}

export type ReasonChoice = ReturnType<typeof useReasonChoice>
