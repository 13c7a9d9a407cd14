import { onScopeDispose } from 'vue'
import { bus } from '@/utils/bus'

/** Drops the one registration of the app: a result belongs to whoever opened the crop page last. */
let dropRegistration = () => {}

/** Returns a function that waits for the crop page's next result. */
export function useCropResult(onResult: (path: string) => void) {
  const drop = () => bus.off('avatarCropper', listener)
  function listener(path: string) {
    drop()
    onResult(path)
  }
  onScopeDispose(drop)

  return () => {
    dropRegistration()
    dropRegistration = drop
    bus.on('avatarCropper', listener)
  }
}
