import type { ButlerOrderMessageData } from '@/api/customizedOrder'
import { router } from '@/utils/navigation/routerUtil'
import type { FieldsOf } from '../cardData'

export const BUTLER_FIELDS = {
  orderId: '',
  housekeepezAvuzeId: '',
  status: '',
  title: '',
  desc: '',
  logo: '',
  amount: '',
  content: '',
} satisfies FieldsOf<ButlerOrderMessageData>

export function openButlerOrder({ orderId }: { orderId: string }) {
  if (orderId) router.navigateToWithParams('/pagesOrder/customUserOrderDetail', { orderId })
}
