import type { ButlerOrderMessageData } from '@/api/customizedOrder'
import { link } from '@/utils/navigation/link'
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
  if (orderId) router.navigateTo(link('/pagesOrder/customUserOrderDetail', { orderId }))
}
