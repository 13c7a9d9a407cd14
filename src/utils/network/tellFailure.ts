import type { ApiError } from '@/api/common'
import { processError } from './processError'
import { view } from '@/utils/ui/viewUtil'

/** For what somebody is waiting for: a dead line is told as well. */
export function tellFailure(error: unknown) {
  const { code, message } = error as Partial<ApiError>
  if (code === 'device_no_network') void view.showToast(message)
  else processError(error)
}
