import { watch } from 'vue'
import { holdLoading } from '@shell/dialogs'
import { topPage, usePage } from '@shell/pages'
import type { Resource } from '@/composables/useResource'

/** Covers the screen while a resource loads, but never another page that the user has moved to. */
export function useLoadingIndicator(resource: Resource<unknown>, enabled = () => true) {
  const page = usePage()
  watch(
    () => resource.state === 'loading' && topPage() === page && enabled(),
    (isShown, _, onCleanup) => {
      if (isShown) onCleanup(holdLoading({ mask: true }))
    },
    { immediate: true },
  )
}
