import { watch } from 'vue'
import { onShow } from '@shell/pages'
import { isLogin } from '@/mixins/basics'
import { bus } from '@/utils/bus'
import { useBusEvent } from '@/composables/useBusEvent'

declare module '@/utils/bus' {
  interface BusEvents {
    /** The user has joined or left a circle. */
    home_comm_invalidateQueries: () => void
    home_comm_reloadQueries: () => void
  }
}

/** After the user's circles may have changed elsewhere, reloads the circle feed when this page is shown again. */
export function useCircleReload() {
  let reloadCommmunityStatus = false
  const mark = () => {
    reloadCommmunityStatus = true
  }
  useBusEvent('home_comm_invalidateQueries', mark)
  watch(isLogin, now => {
    if (now) mark()
  })
  onShow(() => {
    if (reloadCommmunityStatus) bus.emit('home_comm_reloadQueries')
    reloadCommmunityStatus = false
  })
}
