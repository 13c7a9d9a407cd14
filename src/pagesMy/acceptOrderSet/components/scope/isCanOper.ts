import { view } from '@/utils/ui/viewUtil'

/** What a seller offers can't change while they take orders for it. Says so when it refuses. */
export function isCanOper(isAcceptOrder: boolean) {
  if (isAcceptOrder) void view.showToast('当前已开启接单，请先关闭后再操作')
  return !isAcceptOrder
}
