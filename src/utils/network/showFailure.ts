import { bus } from '@/utils/bus'
import { view } from '@/utils/ui/viewUtil'
import { isToasted } from './http'
import { processError } from './processError'
import { isOffline, readError } from './readError'

declare module '@/utils/bus' {
  interface BusEvents {
    /** Reaches `showFailure` without an import cycle, for modules such as the router. */
    'request:failed': (error: unknown) => void
  }
}

bus.on('request:failed', showFailure)

/** `processError` for something the user is waiting for: being offline and what has no code get a toast too. */
export function showFailure(error: unknown) {
  const { code, message, msg } = readError(error)
  if (isOffline(error)) return void (isToasted(error) || view.showToast(message))
  processError(error)
  if (code || !(error instanceof Object) || isToasted(error)) return
  // A bug's message is not for users. An answer without a code may come from another server's gateway.
  const text = error instanceof Error ? undefined : msg || message
  void view.showToast(text || '操作失败，请稍后重试')
}
