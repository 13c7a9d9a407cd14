import { ref, watch } from 'vue'
import { useBusEvent } from '@/composables/useBusEvent'
import { useIsShown } from '@/composables/useIsShown'
import { isLogin } from '@/mixins/basics'
import { bus } from '@/utils/bus'

declare module '@/utils/bus' {
  interface BusEvents {
    /** The user has joined or left a circle; `inList` if the list of the user's own circles already shows it. */
    home_comm_invalidateQueries: (inList?: boolean) => void
    home_comm_reloadQueries: () => void
  }
}

/** Reloads the circle feed once the user's circles may have changed, as soon as this page is in view. */
export function useCircleReload() {
  const isShown = useIsShown()
  const isStale = ref(false)
  useBusEvent('home_comm_invalidateQueries', () => {
    isStale.value = true
  })
  watch(isLogin, now => {
    if (now) isStale.value = true
  })
  watch([isShown, isStale], () => {
    if (!isShown.value || !isStale.value) return
    isStale.value = false
    bus.emit('home_comm_reloadQueries')
  })
}
