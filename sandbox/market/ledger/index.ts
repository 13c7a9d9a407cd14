import type { Clock } from '../../clock'
import type { Cents } from '../money'
import { createBook, type AccountName, type Booking, type Purpose, type Purse } from './book'
import { createHold, type Hold, type Settlement } from './hold'

export { SETTLEMENT_TIME } from './hold'
export type { Hold, Purpose, Settlement }

/** A booking as one of its two accounts sees it: money in or out. */
export type BillRow = Booking & { dir: 'I' | 'O' }

/** All money in the sandbox. Whatever would overdraw an account is refused (`vcoin.notEnough`) and books nothing. */
export function createLedger(clock: Clock) {
  const book = createBook(clock)
  const holds: Hold[] = []

  function hold(payer: AccountName, amount: Cents, purpose: Purpose): Hold {
    const held = createHold(book, clock, { id: String(8_000_001 + holds.length), payer, amount, purpose })
    holds.push(held)
    return held
  }

  return {
    coins: (gamerId: string): Cents => book.balance(`coins:${gamerId}`),
    income: (gamerId: string): Cents => book.balance(`income:${gamerId}`),

    /** Money from outside: a recharge, a reward, a seed. */
    deposit(gamerId: string, amount: Cents, purpose: Purpose, purse: Purse = 'coins') {
      book.move('outside', `${purse}:${gamerId}`, amount, purpose)
    },
    /** Takes the amount from the gamer and holds it. Keep the hold with the order: it ends by `earn` or `back`. */
    pay(gamerId: string, amount: Cents, purpose: Purpose, purse: Purse = 'coins'): Hold {
      return hold(`${purse}:${gamerId}`, amount, purpose)
    },
    /** Holds the platform's own money. */
    sponsor: (amount: Cents, purpose: Purpose) => hold('outside', amount, purpose),
    /** Straight from one gamer's coins to another's coins or income. */
    tip(fromId: string, toId: string, amount: Cents, purpose: Purpose, purse: Purse = 'coins') {
      book.move(`coins:${fromId}`, `${purse}:${toId}`, amount, purpose)
    },

    /** The bookings of one account, newest first. */
    bill(gamerId: string, purse: Purse): BillRow[] {
      const account: AccountName = `${purse}:${gamerId}`
      return book.bookings
        .filter(({ from, to }) => from === account || to === account)
        .map((booking): BillRow => ({ ...booking, dir: booking.to === account ? 'I' : 'O' }))
        .reverse()
        .sort((a, b) => b.at - a.at)
    },
    /** Newest first. */
    settlements: (gamerId: string): Readonly<Settlement>[] =>
      holds
        .flatMap(({ settlement }) => (settlement?.gamerId === gamerId ? [settlement] : []))
        .reverse()
        .sort((a, b) => b.createdAt - a.createdAt),

    /** For tests: rises with every booking, so a refusal must leave it alone. */
    bookingCount: () => book.bookings.length,
    /** For tests: everything that is wrong with the books. */
    audit(): string[] {
      const problems: string[] = []
      const billed = new Map<AccountName, Cents>()
      for (const { from, to, amount } of book.bookings) {
        billed.set(from, (billed.get(from) ?? 0) - amount)
        billed.set(to, (billed.get(to) ?? 0) + amount)
      }
      let sum = 0
      for (const [account, balance] of book.balances) {
        sum += balance
        if (balance < 0 && account !== 'outside') problems.push(`${account} is overdrawn: ${balance}`)
        if (balance !== billed.get(account)) problems.push(`${account} differs from its bill`)
      }
      if (sum !== 0) problems.push(`the accounts sum to ${sum}`)
      for (const { settlement, amount, left } of holds) {
        if (settlement && left() !== (settlement.status === 'PENDING' ? amount : 0))
          problems.push(`settlement ${settlement.id} is ${settlement.status} with ${left()} of ${amount} held`)
      }
      return problems
    },
  }
}
export type Ledger = ReturnType<typeof createLedger>
