import { view } from '@/utils/ui/viewUtil'

export function tellSendFailure(error: unknown) {
  void view.showToast(error instanceof Error ? error.message : '发送失败')
}
