import type { Clock } from './clock'
import { formatDate } from './dates'

/** How often each gamer, or phone number, may still try today. */
export function dailyAttempts(clock: Clock, most: number) {
  const used = new Map<string, number>()
  const keyOf = (who: string) => `${who} ${formatDate(clock.now())}`
  const left = (who: string) => most - (used.get(keyOf(who)) ?? 0)
  return {
    left,
    /** Counts an attempt; returns how many are left. */
    count(who: string) {
      used.set(keyOf(who), most - left(who) + 1)
      return left(who)
    },
  }
}

/**
 * Attempts at a phone number without a login. Each sender has `most` at each number. A number, and a sender over all
 * numbers, have five times as many: no sender can lock the owner out, or try one thing on everybody.
 */
export function strangersAttempts(clock: Clock, most: number) {
  const atNumber = dailyAttempts(clock, most)
  const inAll = dailyAttempts(clock, 5 * most)
  return {
    left: (tel: string, sender: string) =>
      Math.min(atNumber.left(`${tel} ${sender}`), inAll.left(tel), inAll.left(sender)),
    count(tel: string, sender: string) {
      atNumber.count(`${tel} ${sender}`)
      inAll.count(tel)
      inAll.count(sender)
    },
  }
}
