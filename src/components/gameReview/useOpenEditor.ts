import { useBusEvent } from '@/composables/useBusEvent'
import { router } from '@/utils/navigation/routerUtil'
import { editorLink } from './reviewLinks'

/** Returns a function that opens the review editor. `onRelease` runs once, at the next review saved or deleted. */
export function useOpenEditor(onRelease: () => void) {
  let isWaiting = false
  useBusEvent('EVALUATE_RELEASE', () => {
    if (isWaiting) onRelease()
    isWaiting = false
  })

  return (...review: Parameters<typeof editorLink>) => {
    isWaiting = true
    router.navigateTo(editorLink(...review))
  }
}
