import { view } from '@/utils/ui/viewUtil'
import { isToasted } from './http'
import { processError } from './processError'
import { isOffline, readError } from './readError'

/** `processError` for something the user is waiting for: being offline and a bug get a toast too. */
export function showFailure(error: unknown) {
  const { code, message } = readError(error)
  if (isOffline(error)) return void (isToasted(error) || view.showToast(message))
  processError(error)
  if (!code && error instanceof Error) void view.showToast('操作失败，请稍后重试')
}
