import { shallowRef } from 'vue'
import { useBusEvent } from '@/composables/useBusEvent'
import { isLoginGo } from '@/mixins/basics'

/** Each opening builds its sheet anew, under its own `key`, so nothing of an earlier purchase is shown or sent. */
export function useOpening<Subject>() {
  const opening = shallowRef<{ key: symbol; subject: Subject }>()

  function open(subject: Subject) {
    if (isLoginGo()) opening.value = { key: Symbol(), subject }
  }

  function remove() {
    opening.value = undefined
  }
  useBusEvent('session:end', remove)

  return { opening, open, remove }
}
