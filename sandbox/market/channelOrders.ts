import { randomInt } from 'node:crypto'
import type { PayType } from '../../src/api/orderPayment'
import type { Clock } from '../clock'
import { formatDateTime } from '../dates'
import { mustExist, Refusal } from '../reply'
import type { Cents } from './money'

/** "PAYING": handed to the channel, which has not reported an outcome. "CLOSED": not paid in time. */
export type PayState = 'WAIT_PAY' | 'PAYING' | 'PAID' | 'CANCEL' | 'CLOSED'

/** An order for money, paid through WeChat Pay or Alipay. */
export interface ChannelOrder {
  orderId: string
  gamerId: string
  /** What the channel's bill says. */
  title: string
  amount: Cents
  payType: PayType
  state: PayState
  createdAt: number
  /** Unpaid by then, it is closed. */
  payBy: number
  paidAt?: number
  billId?: string
}

interface Rules<Order> {
  payWithin: number
  /** Delivers the goods. Runs once. */
  paid: (order: Order) => void
}

export const isUnpaid = ({ state }: ChannelOrder) => state === 'WAIT_PAY' || state === 'PAYING'

/** The orders of one shop. `Goods` is what it stores with each. */
export function createChannelOrders<Goods>(clock: Clock, { payWithin, paid }: Rules<ChannelOrder & Goods>) {
  type Order = ChannelOrder & Goods
  const all: Order[] = []

  function mustBeUnpaid(order: Order) {
    if (order.state === 'PAID') throw new Refusal('order.paid', '订单已支付')
    if (!isUnpaid(order)) throw new Refusal('order.closed', '订单已关闭')
  }

  return {
    mustBeUnpaid,
    all: all as readonly Order[],
    find: (orderId: string) => all.find(order => order.orderId === orderId),
    mustOwn: (gamerId: string, orderId: string) =>
      mustExist(
        all.find(order => order.orderId === orderId && order.gamerId === gamerId),
        '订单不存在',
      ),
    /** Newest first. */
    of: (gamerId: string) => all.filter(order => order.gamerId === gamerId).reverse(),

    create(draft: Goods & Pick<ChannelOrder, 'gamerId' | 'title' | 'amount' | 'payType'>): Order {
      const createdAt = clock.now()
      const order: Order = {
        ...draft,
        // Can't be guessed: whoever knows it can open the order's Alipay page.
        orderId: formatDateTime(createdAt).replace(/\D/g, '') + String(randomInt(1e10)).padStart(10, '0'),
        state: 'WAIT_PAY',
        createdAt,
        payBy: createdAt + payWithin,
      }
      all.push(order)
      clock.at(order.payBy, () => {
        if (isUnpaid(order)) order.state = 'CLOSED'
      })
      return order
    },
    /** The buyer is at the channel's checkout. */
    begin(order: Order, payType: PayType) {
      mustBeUnpaid(order)
      Object.assign(order, { state: 'PAYING', payType })
    },
    /** The buyer has left the checkout without paying. */
    giveUp(order: Order) {
      if (order.state === 'PAYING') order.state = 'WAIT_PAY'
    },
    pay(order: Order) {
      mustBeUnpaid(order)
      order.state = 'PAID'
      order.paidAt = clock.now()
      paid(order)
    },
    cancel(order: Order) {
      mustBeUnpaid(order)
      order.state = 'CANCEL'
    },
  }
}

export type ChannelOrders<Goods> = ReturnType<typeof createChannelOrders<Goods>>
