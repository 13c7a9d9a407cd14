import { computed, ref } from 'vue'
import type { AcceptTab } from '@/api/acceptOrder'
import type { AcceptKind } from '@/components/order/useAcceptSwitch'
import { useIsShown } from '@/composables/useIsShown'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'
import { requireData } from '@/utils/network/requireData'

const NOT_OFFERED: AcceptTab = { isShow: false, isOpen: false }
const FIELDS = { c2c: 'showC2C', b2c: 'showB2C' } as const

/** Which kinds of order the seller is offered and takes, read on every show, and the tab in view. */
export function useAcceptTabs() {
  const isShown = useIsShown()
  const current = ref<AcceptKind>('c2c')
  const visibility = useResource(() => http.get('/stzAvuze/srvconf/tab/visible').then(requireData), {
    enabled: () => isShown.value,
    onLoaded(loaded) {
      if (!loaded?.[FIELDS[current.value]]?.isShow) current.value = loaded?.showC2C?.isShow ? 'c2c' : 'b2c'
    },
  })
  const tabOf = (kind: AcceptKind) => ({ ...NOT_OFFERED, ...visibility.data?.[FIELDS[kind]] })
  const tabs = computed(() => ({ c2c: tabOf('c2c'), b2c: tabOf('b2c') }))

  /** Shows a confirmed switch at once, also if the next read fails. */
  function setOpen(kind: AcceptKind, isOpen: boolean) {
    if (visibility.data) visibility.data[FIELDS[kind]] = { ...tabOf(kind), isOpen }
    void visibility.refresh()
  }

  return { visibility, tabs, current, setOpen }
}
