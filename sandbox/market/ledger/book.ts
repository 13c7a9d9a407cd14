import type { Clock } from '../../clock'
import { Refusal } from '../../reply'
import type { Cents } from '../money'

/** A gamer's two accounts: coins to spend, and income to withdraw. */
export type Purse = 'coins' | 'income'
export type AccountName = `${Purse | 'held'}:${string}` | 'fees' | 'outside'

/** What a booking is for, as the bills show it. */
export interface Purpose {
  /** The kind of business: "陪练订单". */
  type: string
  /** One line about this one. */
  summary: string
  /** The rows of the detail page, by caption: `{ 订单编号: orderId }`. */
  facts?: Record<string, string>
  /** The page of the business, as the gamer whose income it is sees it. */
  link?: { text: string; url: string }
}

export interface Booking extends Purpose {
  id: string
  at: number
  from: AccountName
  to: AccountName
  amount: Cents
}

/** Double-entry bookkeeping: each booking moves one amount between two accounts. Only `outside` may be negative. */
export function createBook(clock: Clock) {
  const bookings: Booking[] = []
  const balances = new Map<AccountName, Cents>()
  const balance = (account: AccountName) => balances.get(account) ?? 0
  return {
    bookings,
    balances,
    balance,
    move(from: AccountName, to: AccountName, amount: Cents, purpose: Purpose) {
      if (!Number.isSafeInteger(amount) || amount < 0) throw new RangeError(`Cannot book ${amount} hundredths`)
      if (from !== 'outside' && balance(from) < amount) throw new Refusal('vcoin.notEnough', '余额不足，请充值')
      if (amount === 0) return
      balances.set(from, balance(from) - amount)
      balances.set(to, balance(to) + amount)
      bookings.push({ ...purpose, id: String(7_000_001 + bookings.length), at: clock.now(), from, to, amount })
    },
  }
}
export type Book = ReturnType<typeof createBook>
