import { Refusal } from '../../reply'
import type { World } from '../../world'
import type { StandardReview } from '../catalogue'
import { createLifeCycle } from '../lifeCycle'
import { createDispatch } from './dispatch'
import { createGroups } from './groups'
import { sendCard, sendNotification, sendPush } from './messages'
import { hasOrder, type Group, type OrderGroup, type Side } from './records'
import { states, viewOf, type State } from './states'
import { table, type Action, type Row } from './table'

export const stateChanged = (message = '服务状态已变化，请刷新后再试') => new Refusal('stdsrv.state_changed', message)
export const unauthorized = () => new Refusal('unauthorized', '无操作权限')

/** Carries out the rows of the table: money, members, cards and pushes. */
export function createEngine(world: World) {
  const { clock, chat, coupons, catalogue } = world
  const groups = createGroups(world)
  const life = createLifeCycle<Group, Row>(clock, { table, before, announce, refusal: () => stateChanged() })
  const dispatch = createDispatch(world, groups, (group, gamerId) =>
    life.move(group, 'dispatch', 'match', () => groups.addGamer(group, gamerId)),
  )

  function book({ order, gamer }: OrderGroup, money: Row['money']) {
    if (money === 'halt') order.hold.halt()
    if (money === 'earn') {
      order.finishedAt ??= clock.now()
      const url = `/pagesStdsrvOrder/srv/detail?orderId=${order.orderId}`
      order.hold.earn(gamer!.gamerId, { link: { text: '查看订单', url } })
    }
    if (money === 'back') {
      order.returnedAt = clock.now()
      order.hold.back()
      if (order.coupon) coupons.giveBack(order.coupon)
    }
  }

  function addComment(
    { order, buyerId, gamer }: OrderGroup,
    comment: Pick<StandardReview, 'star' | 'content' | 'imgs'>,
  ) {
    order.comment = { ...comment, orderId: order.orderId, buyerId, sellerId: gamer!.gamerId, createdAt: clock.now() }
    catalogue.reviews.standard.add(order.comment)
  }

  function before(group: Group, { to, money, removesGamer }: Row) {
    const { state, gamer, enteredAt } = group
    if (gamer && !states[state].isMute && (removesGamer || states[to].isMute))
      dispatch.freeSince.set(gamer.gamerId, clock.now())
    if (!hasOrder(group)) return

    const { order } = group
    book(group, money)
    if (state === 'asked' && to === 'over') order.timeouts++
    if (states[state].isAbnormal && order.autoFinishFrom) order.autoFinishFrom += clock.now() - enteredAt
  }

  /** Tells those who didn't cause the change, if it is one in their eyes: a review changes nothing for the gamer. */
  function notify(group: OrderGroup, { from, to, push }: Row, by: string) {
    const parties = { buyer: group.buyerId, gamer: group.gamer?.gamerId }
    for (const side of ['buyer', 'gamer'] as const) {
      const textOf = (state: State) => viewOf(state, side === 'gamer').text
      const isNews = push?.[side] || !from.some(state => textOf(state) === textOf(to))
      const gamerId = parties[side]
      if (gamerId && side !== by && isNews) sendNotification(world, group, gamerId)
    }
  }

  function announce(group: Group, row: Row, by: string) {
    const { to, removesGamer, push, cards = [] } = row
    const gamerId = group.gamer?.gamerId
    if (to === 'FINISH' && by === 'clock' && hasOrder(group)) addComment(group, { star: 5, content: '', imgs: [] })

    // A removed gamer gets only the push, which determines what their page does. For a frozen consultation the page
    // must instead get the group change, reload and find itself shut out.
    if (removesGamer && to !== 'frozen') groups.removeGamer(group)
    if (to === 'gone') chat.dissolveGroup(group.imGroupId)
    else groups.publish(group)
    if (to === 'frozen') groups.removeGamer(group)

    for (const card of cards) sendCard(world, group, card)
    if (push?.buyer) sendPush(world, group, group.buyerId, push.buyer)
    if (push?.gamer && gamerId) sendPush(world, group, gamerId, push.gamer)
    if (hasOrder(group)) notify(group, row, by)
    dispatch.schedule()
  }

  /** The caller's group, if they may take this action now. */
  function open(imGroupId: string, gamerId: string, action: Action): Group {
    const { group, side } = groups.enter(imGroupId, gamerId)
    if (!table.some(row => row.by === side && row.action === action)) throw unauthorized()
    if (!life.can(group, side, action)) throw stateChanged()
    return group
  }

  return {
    groups,
    dispatch,
    life,
    addComment,
    open,
    /** The same for an action on the order. */
    openOrder(imGroupId: string, gamerId: string, action: Action): OrderGroup {
      const group = open(imGroupId, gamerId, action)
      if (!hasOrder(group)) throw stateChanged()
      return group
    },
    /** For what is possible in every state until the group is muted. */
    openUnmuted(imGroupId: string, gamerId: string, only?: Side): Group {
      const { group, side } = groups.enter(imGroupId, gamerId)
      if (only && side !== only) throw unauthorized()
      if (states[group.state].isMute) throw stateChanged()
      return group
    },
  }
}
export type Engine = ReturnType<typeof createEngine>
