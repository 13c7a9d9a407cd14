/*
 * Answers which standard-service orders a gamer may see: as the buyer, as a gamer with an
 * acceptance, or as a member of the group. The finders tie the gamer's id to the wanted id, so a
 * foreign order gives undefined just like a missing one. Callers pass that result through
 * mustOrder, which makes both cases the same refusal.
 */
import { sideOf, type Acceptance, type OrderGroup } from '../../market/stdsrv/records'
import { mustExist } from '../../reply'
import type { World } from '../../world'

interface Accepted {
  group: OrderGroup
  acceptance: Acceptance
}

/** Somebody else's order is as unknown as one that doesn't exist. */
export const mustOrder = <Found>(found: Found | undefined) => mustExist(found, '订单不存在')

/** Finds a gamer's own orders. Lists are newest first. */
export function createLookup({ stdsrv }: World) {
  const placedBy = (gamerId: string) => stdsrv.groups.withOrders().filter(({ buyerId }) => buyerId === gamerId)
  // One order can hold several acceptances, and each becomes a row of its own. They are sorted
  // again because the groups' order says nothing about when a gamer accepted.
  const acceptedBy = (gamerId: string): Accepted[] =>
    stdsrv.groups
      .withOrders()
      .flatMap(group => group.order.acceptances.map(acceptance => ({ group, acceptance })))
      .filter(({ acceptance }) => acceptance.gamerId === gamerId)
      .sort((a, b) => b.acceptance.createdAt - a.acceptance.createdAt)

  return {
    placedBy,
    acceptedBy,
    placed: (gamerId: string, orderId: string) => placedBy(gamerId).find(({ order }) => order.orderId === orderId),
    /** The order of a group that the gamer is a member of. */
    joined: (gamerId: string, orderId: string) =>
      stdsrv.groups.withOrders().find(group => group.order.orderId === orderId && sideOf(group, gamerId)),
    // orderAcceptId wins if both ids are given; an empty one falls back to orderId, which yields
    // the gamer's newest acceptance of that order.
    accepted: (gamerId: string, { orderId, orderAcceptId }: { orderId?: string; orderAcceptId?: string }) =>
      acceptedBy(gamerId).find(({ group, acceptance }) =>
        orderAcceptId ? acceptance.orderAcceptId === orderAcceptId : group.order.orderId === orderId,
      ),
    refunded: (gamerId: string, orderRefundId: string) =>
      placedBy(gamerId)
        .flatMap(group => group.order.refunds.map(refund => ({ group, refund })))
        .find(({ refund }) => refund.orderRefundId === orderRefundId),
  }
}
