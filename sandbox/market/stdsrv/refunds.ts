/*
 * Takes an order through cancellation, a refund proposed by staff and the appeal after the
 * service. The buyer's operations open the group for their action, check confirmation or time
 * limits where these apply, and then call life.move, whose callback writes the order's data.
 * Requests are appended to order.refunds and a decision goes to the last of them, so a refund has
 * to be opened before it is decided.
 */
import { MINUTE } from '../../clock'
import { Refusal } from '../../reply'
import type { World } from '../../world'
import type { Refund } from '../refunds.area'
import { stateChanged, type Engine } from './engine'
import { hasOrder, type Group, type OrderGroup } from './records'
import { appealDeadlineOf, CONFIRM_TIME, MAX_LATE_CANCELS, RESTRICTION_TIME } from './rules'

type Request = Pick<Refund, 'reason'> & Partial<Pick<Refund, 'content' | 'images' | 'createdAt'>>

interface Cancellation {
  reason: string
  /** The buyer has read the warning about late cancellations. */
  isConfirmed?: boolean
  notes?: string[]
}

const CANCEL_RULE = `vez已就位。一天内取消待开始的订单满${MAX_LATE_CANCELS}次后，每次取消都将限制下单${RESTRICTION_TIME / MINUTE}分钟，确定取消吗？`

/** Every way in which the buyer gets the coins back, or tries to. */
export function createRefunds({ clock, refunds }: World, { life, openOrder }: Engine) {
  function openRefund({ order, buyerId, gamer }: OrderGroup, type: Refund['type'], request: Request) {
    // Later spreads win: a createdAt, content or images in the request replaces the default, so an
    // accepted proposal keeps the time at which staff made it.
    const facts = { type, buyerId, sellerId: gamer?.gamerId, createdAt: clock.now(), amount: order.hold.amount }
    order.refunds.push(refunds.open({ content: '', images: '', ...facts, ...request }))
  }

  function decide({ order }: OrderGroup, remark: string) {
    order.refunds.at(-1)!.decision = { at: clock.now(), remark }
  }

  /** 0 when there can be no appeal. */
  const appealSecondsOf = (group: OrderGroup) =>
    life.can(group, 'buyer', 'refundAppeal') ? clock.secondsUntil(appealDeadlineOf(group.order)) : 0
  /** How long the buyer can still refuse the refund that staff propose. */
  const confirmSecondsOf = ({ enteredAt }: Group) => clock.secondsUntil(enteredAt + CONFIRM_TIME)

  return {
    appealSecondsOf,
    confirmSecondsOf,

    /** Returns false when the cancellation waits for staff. */
    cancel(imGroupId: string, buyerId: string, { reason, isConfirmed, notes = [] }: Cancellation): boolean {
      const group = openOrder(imGroupId, buyerId, 'cancel')
      const { state, order } = group
      // Thrown before the move, so that an unconfirmed cancellation leaves the order as it is and
      // can be sent again with isConfirmed.
      if (state === 'WAIT_START' && !isConfirmed) throw new Refusal('trigger.cancel_order_rule', CANCEL_RULE)
      life.move(group, 'buyer', 'cancel', () => {
        // Uses the state read before the move, as group.state may differ by now.
        order.isLateCancel = state === 'WAIT_START'
        group.notes.push(...notes)
        if (state !== 'confirm') return openRefund(group, 'CANCEL', { reason })
        // The buyer accepts the staff's proposal: it becomes a REFUND and is decided at once with
        // their remark, without waiting for them again.
        const { remark, createdAt } = order.proposal!
        openRefund(group, 'REFUND', { reason, createdAt })
        decide(group, remark)
      })
      return group.state !== 'CANCELING'
    },
    rejectCancel(imGroupId: string, buyerId: string) {
      const group = openOrder(imGroupId, buyerId, 'rejectCancel')
      if (!confirmSecondsOf(group)) throw stateChanged()
      life.move(group, 'buyer', 'rejectCancel')
    },
    appeal(imGroupId: string, buyerId: string, request: Request): Refund {
      const group = openOrder(imGroupId, buyerId, 'refundAppeal')
      if (!appealSecondsOf(group)) throw stateChanged('售后申诉的时限已过，已不能再进行申诉')
      life.move(group, 'buyer', 'refundAppeal', () => openRefund(group, 'APPEAL', request))
      return group.order.refunds.at(-1)!
    },

    /** Staff propose a refund, or decide one that the buyer asked for. */
    judge(group: Group, action: 'ask' | 'agree' | 'refuse', remark: string) {
      if (!hasOrder(group)) throw stateChanged()
      life.move(group, 'staff', action, () => {
        // A proposal opens no refund yet, whereas agree and refuse need one in order.refunds.
        if (action === 'ask') group.order.proposal = { remark, createdAt: clock.now() }
        else decide(group, remark)
      })
    },
  }
}
