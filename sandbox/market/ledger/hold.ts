import { HOUR, type Clock, type Timer } from '../../clock'
import { serviceFeeOf, type Cents } from '../money'
import type { AccountName, Book, Purpose } from './book'

export const SETTLEMENT_TIME = 72 * HOUR

/** A seller's claim to what an order holds. */
export interface Settlement {
  id: string
  gamerId: string
  status: 'PENDING' | 'FINISH' | 'STOP'
  /** What the seller gets: the payment less the fee. */
  amount: Cents
  fee: Cents
  createdAt: number
  purpose: Purpose
}

interface Payment {
  id: string
  payer: AccountName
  amount: Cents
  purpose: Purpose
}

/** Money that has left its payer and waits for an order, a red packet, a bounty or a withdrawal to end. */
export function createHold(book: Book, clock: Clock, { id, payer, amount, purpose }: Payment) {
  const account: AccountName = `held:${id}`
  book.move(payer, account, amount, purpose)
  const left = () => book.balance(account)
  let settlement: Settlement | undefined
  let timer: Timer | undefined

  function settle(claim: Settlement) {
    book.move(account, `income:${claim.gamerId}`, claim.amount, claim.purpose)
    book.move(account, 'fees', claim.fee, claim.purpose)
    claim.status = 'FINISH'
  }

  return {
    /** What was paid. */
    amount,
    /** What is still held. */
    left,
    get settlement(): Readonly<Settlement> | undefined {
      return settlement
    },
    /**
     * Opens the one settlement, which pays the seller 72 hours later. After `halt` it lets the same settlement
     * go on, at once if its time is up. `details` replace those of the payment on the seller's bill.
     */
    earn(gamerId: string, details?: Partial<Purpose>) {
      const fee = serviceFeeOf(left())
      const claim = (settlement ??= {
        id,
        gamerId,
        status: 'PENDING',
        amount: left() - fee,
        fee,
        createdAt: clock.now(),
        purpose: { ...purpose, ...details },
      })
      if (claim.status !== 'PENDING') return
      timer?.cancel()
      const due = claim.createdAt + SETTLEMENT_TIME
      if (due <= clock.now()) settle(claim)
      else timer = clock.at(due, () => settle(claim))
    },
    /** Keeps the settlement pending while a refund is open, until `earn` or `back`. */
    halt() {
      timer?.cancel()
    },
    /** Returns what is left to the payer and stops the settlement. */
    back() {
      if (settlement?.status === 'FINISH') throw new Error(`Hold ${id} is settled and cannot be returned`)
      timer?.cancel()
      if (settlement) settlement.status = 'STOP'
      // Some lists show only the type, others only the summary.
      const { type, summary } = purpose
      book.move(account, payer, left(), { ...purpose, type: `${type}退回`, summary: `退回：${summary}` })
    },
    /** Hands a part to somebody's coins, without a fee: a share of a red packet, a bounty. */
    give(gamerId: string, share: Cents, details?: Partial<Purpose>) {
      book.move(account, `coins:${gamerId}`, share, { ...purpose, ...details })
    },
    /** Lets the money leave the platform: a withdrawal. */
    payOut() {
      book.move(account, 'outside', left(), purpose)
    },
  }
}
export type Hold = ReturnType<typeof createHold>
