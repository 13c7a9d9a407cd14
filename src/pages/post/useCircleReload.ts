import { onScopeDispose, watch } from 'vue'
import { onShow } from '@shell/pages'
import { isLogin } from '@/mixins/basics'
import { bus } from '@/utils/bus'

/** When the user's circles may have changed elsewhere, the circle feed asks for them anew as soon as this page is back. */
export function useCircleReload() {
  let reloadCommmunityStatus = false
  const mark = () => {
    reloadCommmunityStatus = true
  }
  bus.on('home_comm_invalidateQueries', mark)
  onScopeDispose(() => bus.off('home_comm_invalidateQueries', mark))
  watch(isLogin, now => {
    if (now) mark()
  })
  onShow(() => {
    if (reloadCommmunityStatus) bus.emit('home_comm_reloadQueries')
    reloadCommmunityStatus = false
  })
}
