import type { C2cOrder } from '@/api/c2cOrder'
import { otherParty } from '@/components/order/c2c/orderStatus'
import { currentUser } from '@/mixins/basics'
import { link } from '@/utils/navigation/link'
import { sameId } from '@/utils/sameId'

/** Where a viewer belongs who opened the other party's page: the link was passed on. */
export const ownPageOf = (order: C2cOrder | undefined, isQvp: boolean, isFromIM?: string) =>
  order && sameId(otherParty(order, isQvp).gamerId, currentUser.value?.gamerId)
    ? link(`/pagesC2cOrder/${isQvp ? 'user' : 'srv'}/detail`, { orderId: order.orderId, isFromIM })
    : undefined
