import type { Clock, Timer } from '../clock'
import type { Refusal } from '../reply'

/** An order, as far as its life cycle is concerned. */
export interface Stateful {
  state: string
  enteredAt: number
  /** The running time limit of the state, if it has one. */
  deadline?: Timer
}

/** One row of a transition table. A table extends it with its own columns (money, cards, pushes). */
export interface Transition<Order extends Stateful> {
  from: readonly Order['state'][]
  /** Who may call `action`; neither is set in a row that only the clock takes. */
  by?: string
  action?: string
  /** The clock takes this row so long after the order entered the state. */
  after?: number
  /** When that time began, if not on entering the state. */
  since?: (order: Order) => number
  when?: (order: Order) => boolean
  to: Order['state']
}

interface Rules<Order, Row> {
  table: readonly Row[]
  /** The row's effects. It runs before the state changes, so a refusal at its start changes nothing. */
  before?(order: Order, row: Row): void
  /** Sends the notifications, once the order is in its new state. */
  announce?(order: Order, row: Row, by: string): void
  /** For a call that no row fits. */
  refusal(order: Order): Refusal
}

/** Moves orders through a transition table, by calls and by the clock. */
export function createLifeCycle<Order extends Stateful, Row extends Transition<Order>>(
  clock: Clock,
  { table, before, announce, refusal }: Rules<Order, Row>,
) {
  const rowsOf = (order: Order) => table.filter(row => row.from.includes(order.state) && (row.when?.(order) ?? true))
  const find = (order: Order, by: Row['by'], action: Row['action']) =>
    rowsOf(order).find(row => row.by === by && row.action === action)

  /** Starts the time limit of the order's state; call it for a new order. */
  function start(order: Order) {
    order.deadline?.cancel()
    const row = rowsOf(order).find(row => row.after !== undefined)
    order.deadline = row && clock.at((row.since?.(order) ?? clock.now()) + row.after!, () => take(order, row, 'clock'))
  }

  function take(order: Order, row: Row, by: string, record?: () => void) {
    before?.(order, row)
    record?.()
    if (row.to !== order.state) order.enteredAt = clock.now()
    order.state = row.to
    start(order)
    announce?.(order, row, by)
  }

  return {
    start,
    can: (order: Order, by: Row['by'], action: Row['action']) => !!find(order, by, action),
    /** Takes the row that fits, or refuses. `record` stores what came with the call: a reason, a proof. */
    move(order: Order, by: NonNullable<Row['by']>, action: NonNullable<Row['action']>, record?: () => void) {
      const row = find(order, by, action)
      if (!row) throw refusal(order)
      take(order, row, by, record)
    },
  }
}
