import type { C2cCardOrder } from '@/api/c2cChat'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { isViewer } from '../viewer'

export const C2C_FIELDS: C2cCardOrder = {
  orderId: '',
  customerId: '',
  qvpId: '',
  skuId: '',
  productImg: '',
  productNameAndSkuName: '',
  orderDt: '',
}

type Parties = Pick<C2cCardOrder, 'orderId' | 'qvpId' | 'customerId'>

export function roleOf({ qvpId, customerId }: Parties) {
  if (isViewer(qvpId)) return 'gamer'
  return isViewer(customerId) ? 'buyer' : undefined
}

const DETAIL_PAGES = { gamer: '/pagesC2cOrder/srv/detail', buyer: '/pagesC2cOrder/user/detail' } as const

export function openC2cOrder(order: Parties) {
  const role = roleOf(order)
  if (role) router.navigateTo(link(DETAIL_PAGES[role], { orderId: order.orderId, isFromIM: 1 }))
}
