import { shallowRef } from 'vue'
import { useBusEvent } from '@/composables/useBusEvent'
import { isLoginGo } from '@/mixins/basics'
import { createRequestIds } from './pay/requestIds'

/** Each opening builds its sheet anew, under its own `key`, so nothing of an earlier purchase is shown or sent. */
export function useOpening<Subject>() {
  const opening = shallowRef<{ key: symbol; subject: Subject }>()
  const requestIds = createRequestIds()

  function open(subject: Subject) {
    if (!isLoginGo()) return
    requestIds.dropOld()
    opening.value = { key: Symbol(), subject }
  }

  function remove() {
    opening.value = undefined
  }
  useBusEvent('session:end', remove)

  return { opening, requestIds, open, remove }
}
