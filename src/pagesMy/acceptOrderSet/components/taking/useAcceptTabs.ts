import { computed, ref } from 'vue'
import type { AcceptTab } from '@/api/acceptOrder'
import type { AcceptKind } from '@/components/order/useAcceptSwitch'
import { useIsShown } from '@/composables/useIsShown'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'
import { requireData } from '@/utils/network/requireData'

const NOT_OFFERED: AcceptTab = { isShow: false, isOpen: false }

/** Which kinds of order the seller is offered and takes, read on every show, and the tab in view. */
export function useAcceptTabs({ onDispatchOpenedElsewhere }: { onDispatchOpenedElsewhere: () => unknown }) {
  const isShown = useIsShown()
  const current = ref<AcceptKind>('c2c')
  const known = ref<Record<AcceptKind, AcceptTab>>()
  const tabs = computed(() => known.value ?? { c2c: NOT_OFFERED, b2c: NOT_OFFERED })

  const visibility = useResource(() => http.get('/stzAvuze/srvconf/tab/visible').then(requireData), {
    enabled: () => isShown.value,
    onLoaded(loaded) {
      const { showC2C, showB2C } = loaded ?? {}
      if (known.value && !known.value.b2c.isOpen && showB2C?.isOpen) onDispatchOpenedElsewhere()
      known.value = { c2c: { ...NOT_OFFERED, ...showC2C }, b2c: { ...NOT_OFFERED, ...showB2C } }
      if (!known.value[current.value].isShow) current.value = showC2C?.isShow ? 'c2c' : 'b2c'
    },
  })

  /** Shows a confirmed switch at once, also if the next read fails. */
  function setOpen(kind: AcceptKind, isOpen: boolean) {
    if (known.value) known.value[kind].isOpen = isOpen
    void visibility.refresh()
  }

  return { visibility, tabs, current, setOpen }
}
